/*
 * Maps the account routes and answers them with JSON or pages. Password, refresh token and outside
 * proof each lead to an account, for which Admit makes a new pair of access and refresh tokens.
 * Whatever yields no account ends in Refuse, whose body has errors in place of data. Creating an
 * account answers with a page and gives out no tokens.
 */
using System.Net;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmora.Server.Pages;

namespace Velmora.Server.Accounts;

/// <summary>Proves who somebody is and gives out account tokens. Refusals have status 200 and no data: clients send anything else again.</summary>
sealed class AccountEndpoints(Lazy<AccountStore> accounts, Doorman doorman, Proofs proofs, Tokens tokens, WebPages pages)
{
    const string SignInAgain = "Sign in again.";

    sealed record SignIn(string? Username, string? Password);
    sealed record Renewal(string? Refresh);
    sealed record Proof(string? Token, [property: JsonPropertyName("auth_code")] string? AuthCode);

    public void Map(IEndpointRouteBuilder web)
    {
        web.Post("/account/login", async http => await LogIn(await http.Request.Read<SignIn>(), http.RequestAborted));
        // A missing body or token passes null on, and a null subject ends in the same refusal as
        // an unknown account.
        web.Post("/account/login/refresh", async http => Admit(tokens.Subject(TokenKind.Refresh, (await http.Request.Read<Renewal>())?.Refresh)));
        web.Post("/account/auth/google", http => Prove(http.Request, TokenKind.Identity, proof => proof.Token));
        web.Post("/account/auth/games/google_play_games", http => Prove(http.Request, TokenKind.AuthCode, proof => proof.AuthCode));
        // This catch-all doesn't take the two Google paths, since routing prefers literal segments
        // to it whatever the order of mapping.
        web.Post("/account/auth/{**provider}", http => Task.FromResult(Refuse("This server knows no other sign-in services.")));
        web.Get("/account/create", http => pages.Show(http.Request, "create-account"));
        web.Post("/account/create", http => Create(http.Request));
    }

    /// <summary>
    /// Results.Json answers with status 200 unless told otherwise, so clients must tell a refusal
    /// by its errors member.
    /// </summary>
    public static IResult Refuse(string reason, string code = "refused") =>
        Results.Json(new { errors = new[] { new { status = "refused", messages = new[] { reason }, extensions = new { error_codes = new[] { code } } } } });

    /// <summary>
    /// Missing fields count as empty strings. The account is matched first, then the wait; any
    /// other outcome gets one common message.
    /// </summary>
    async Task<IResult> LogIn(SignIn? who, CancellationToken gone) => await doorman.SignIn(who?.Username ?? "", who?.Password ?? "", gone) switch
    {
        ({ } account, _) => Admit(account),
        (_, Doorman.MustWait) => Refuse("Too many wrong passwords. Try again in a few minutes.", "too_many_attempts"),
        _ => Refuse("E-mail or password is wrong."),
    };

    /// <summary>Only the proof counts: name and e-mail beside it could be anybody's.</summary>
    async Task<IResult> Prove(HttpRequest request, TokenKind kind, Func<Proof, string?> member) =>
        Admit(await request.Read<Proof>() is { } body ? proofs.Take(kind, member(body), request.Headers["X-Request-Id"].ToString()) : null);

    async Task<IResult> Create(HttpRequest request)
    {
        var form = await request.ReadForm();
        var email = form["email"].ToString().Trim();
        var (account, fault) = await doorman.Register(email, form["password"].ToString(), request.HttpContext.RequestAborted);
        // On failure the typed e-mail goes back to the form, HTML-encoded because it is the
        // visitor's own text.
        return account is null ? pages.Show(request, "create-account", pages.Say(request, fault), WebUtility.HtmlEncode(email)) : pages.Show(request, "account-created");
    }

    /// <summary>
    /// A token can outlive its account, so the id is looked up again before new tokens are made.
    /// </summary>
    IResult Admit(string? id) => id is not null && accounts.Value.Find(id) is { } account ? Admit(account) : Refuse(SignInAgain);

    /// <summary>
    /// A guest has no e-mail and gets an empty username.
    /// </summary>
    IResult Admit(Account account) =>
        Results.Json(new { data = new { username = account.Email ?? "", access = tokens.Make(TokenKind.Access, account.Id), refresh = tokens.Make(TokenKind.Refresh, account.Id) } });
}
