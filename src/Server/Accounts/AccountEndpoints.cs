using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmora.Server.Pages;

namespace Velmora.Server.Accounts;

/// <summary>Proves who somebody is and gives out account tokens. Refusals have status 200 and no data: clients send anything else again.</summary>
sealed class AccountEndpoints(Lazy<AccountStore> accounts, SignInAttempts attempts, Tokens tokens, WebPages pages)
{
    const int LongestEmail = 254;

    sealed record SignIn(string? Username, string? Password);
    sealed record Renewal(string? Refresh);

    public void Map(IEndpointRouteBuilder web)
    {
        web.Post("/account/login", async http =>
        {
            var who = await http.Request.Read<SignIn>();
            return LogIn(who?.Username ?? "", who?.Password ?? "");
        });
        web.Post("/account/login/refresh", async http =>
        {
            var old = await http.Request.Read<Renewal>();
            return Answer(tokens.Subject(TokenKind.Refresh, old?.Refresh) is { } id ? accounts.Value.Find(id) : null, "Sign in again.");
        });
        web.Post("/account/auth/{**provider}", http => Task.FromResult(Answer(null, "This server knows no other sign-in services.")));
        web.Get("/account/create", http => pages.Show(http.Request, "create-account"));
        web.Post("/account/create", http => Create(http.Request));
    }

    IResult LogIn(string email, string password)
    {
        const string Wrong = "E-mail or password is wrong.";
        if (email.Length > LongestEmail)
            return Answer(null, Wrong);
        email = email.ToLowerInvariant();
        if (!attempts.Begin(email))
            return Answer(null, "Too many wrong passwords. Try again in a few minutes.", "too_many_attempts");
        var account = accounts.Value.SignIn(email, password);
        if (account is not null)
            attempts.Succeed(email);
        return Answer(account, Wrong);
    }

    async Task<IResult> Create(HttpRequest request)
    {
        var form = await request.ReadForm();
        var (email, password) = (form["email"].ToString().Trim(), form["password"].ToString());
        var fault = email.Length > LongestEmail || email.Split('@') is not [{ Length: > 0 }, { Length: > 0 }] ? "noEmail"
            : password.Length is < 8 or > 200 ? "shortPassword"
            : !await accounts.Value.Register(email, password) ? "takenEmail"
            : null;
        return fault is null ? pages.Show(request, "account-created") : pages.Show(request, "create-account", pages.Say(request, fault));
    }

    IResult Answer(Account? account, string refusal, string code = "refused") => account is null
        ? Results.Json(new { errors = new[] { new { status = "refused", messages = new[] { refusal }, extensions = new { error_codes = new[] { code } } } } })
        : Results.Json(new { data = new { username = account.Email ?? "", access = tokens.Make(TokenKind.Access, account.Id), refresh = tokens.Make(TokenKind.Refresh, account.Id) } });
}
