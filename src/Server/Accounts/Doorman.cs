namespace Velmora.Server.Accounts;

/// <summary>Checks e-mail and password, wherever they were typed. A fault is a key of the pages' words.</summary>
sealed class Doorman(Lazy<AccountStore> accounts, SignInAttempts attempts)
{
    public const string Wrong = "wrongPassword", MustWait = "tooManyAttempts";

    const int LongestEmail = 254;

    public (Account? Account, string Fault) SignIn(string email, string password)
    {
        if (email.Length > LongestEmail)
            return (null, Wrong);
        email = email.ToLowerInvariant();
        if (!attempts.Begin(email))
            return (null, MustWait);
        var account = accounts.Value.SignIn(email, password);
        if (account is not null)
            attempts.Succeed(email);
        return (account, Wrong);
    }

    public async Task<(Account? Account, string Fault)> Register(string email, string password) =>
        email.Length > LongestEmail || email.Split('@') is not [{ Length: > 0 }, { Length: > 0 }] ? (null, "noEmail")
        : password.Length is < 8 or > 200 ? (null, "shortPassword")
        : (await accounts.Value.Register(email, password), "takenEmail");
}
