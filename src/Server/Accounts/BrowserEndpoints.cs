/*
 * Serves the sign-in page and the JSON calls with which a game follows it, all below one path. The
 * begin call opens a visit with a code for the page's address and a key for the game. SignIn
 * checks the posted form and writes the account into the visit, where poll finds it by key and
 * answers with a session token. The profile and auth-code calls then turn that session into
 * proofs. Page and game meet only in BrowserVisits.
 */
using System.Net;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmora.Server.Pages;
using Velmora.Server.Pictures;

namespace Velmora.Server.Accounts;

/// <summary>
/// Signs a player in on a page, so that his game never sees the password. The game begins a visit, opens its page and asks until it gets a session;
/// for the session it gets the proofs that <see cref="AccountEndpoints"/> takes.
/// </summary>
sealed class BrowserEndpoints(BrowserVisits visits, Doorman doorman, Lazy<AccountStore> accounts, Proofs proofs, Tokens tokens, WebPages pages)
{
    const string Path = "/account/browser";

    sealed record Question(string? Key, string? Session);

    public void Map(IEndpointRouteBuilder web)
    {
        web.Get(Path, http => pages.Show(http.Request, visits.Waits(http.Request.Query["code"]) ? "sign-in" : "sign-in-over"));
        web.Post(Path, http => SignIn(http.Request));
        Answer("begin", (_, _) => visits.Begin() is { } visit ? new { code = visit.Code, key = visit.Key } : null);
        // An empty session means that nobody has signed in yet, so the game can ask again; null,
        // for an unknown or ended visit, becomes a refusal.
        Answer("poll", (question, _) => visits.Of(question.Key) is { } visit ? new { session = visit.Account is { } id ? tokens.Make(TokenKind.Session, id) : "" } : null);
        Answer("end", (question, _) =>
        {
            visits.End(question.Key);
            return true;
        });
        Answer("profile", (question, request) => Holder(question) is { } account ? Profile(account, request) : null);
        Answer("auth-code", (question, _) => Holder(question) is { } account ? proofs.Make(TokenKind.AuthCode, account) : null);

        // A null answer becomes the refusal; "end" returns true even for an unknown key, so it can
        // be repeated.
        void Answer(string name, Func<Question, HttpRequest, object?> answer) => web.Post($"{Path}/{name}", async http =>
            await http.Request.Read<Question>() is { } question && answer(question, http.Request) is { } data
                ? Results.Json(new { data })
                : AccountEndpoints.Refuse("Sign in again."));
    }

    async Task<IResult> SignIn(HttpRequest request)
    {
        var form = await request.ReadForm();
        string? code = request.Query["code"];
        if (!visits.Waits(code))
            return pages.Show(request, "sign-in-over");
        var (email, password, gone) = (form["email"].ToString().Trim(), form["password"].ToString(), request.HttpContext.RequestAborted);
        var (account, fault) = await (form.ContainsKey("create") ? doorman.Register(email, password, gone) : doorman.SignIn(email, password, gone));
        // Tests the account and not the fault, because Doorman fills in a fault even when it
        // succeeds.
        if (account is null)
            return pages.Show(request, "sign-in", pages.Say(request, fault), WebUtility.HtmlEncode(email));
        // The visit may have ended or been completed while the password was checked, so Complete
        // looks again under its lock.
        return pages.Show(request, visits.Complete(code, account) ? "signed-in" : "sign-in-over");
    }

    /// <summary>
    /// The account is looked up for each call, so a session whose account is gone is refused
    /// although its token is still valid.
    /// </summary>
    Account? Holder(Question question) => tokens.Subject(TokenKind.Session, question.Session) is { } id ? accounts.Value.Find(id) : null;

    object Profile(Account account, HttpRequest request) => new
    {
        name = account.Email?.Split('@')[0],
        email = account.Email,
        token = proofs.Make(TokenKind.Identity, account),
        social_id = account.Id,
        image_url = account.Player is { } player ? $"{request.Scheme}://{request.Host}{Gallery.Avatar(player).Path}" : null,
    };
}
