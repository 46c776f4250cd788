namespace Velmora.Server.Accounts;

/// <summary>Checks e-mail and password, wherever they were typed. A fault is a key of the pages' words.</summary>
sealed class Doorman(Lazy<AccountStore> accounts, SignInAttempts attempts)
{
    public const string Wrong = "wrongPassword", MustWait = "tooManyAttempts";

    const int LongestEmail = 254;

    /// <summary>A password takes a tenth of a second to check.</summary>
    readonly Desks _desks = new(share: 0.25);

    public async Task<(Account? Account, string Fault)> SignIn(string email, string password, CancellationToken gone) =>
        email.Length > LongestEmail ? (null, Wrong) : await _desks.Work(() => Check(email.ToLowerInvariant(), password), gone);

    public async Task<(Account? Account, string Fault)> Register(string email, string password, CancellationToken gone) =>
        email.Length > LongestEmail || email.Split('@') is not [{ Length: > 0 }, { Length: > 0 }] ? (null, "noEmail")
        : password.Length is < 8 or > 200 ? (null, "shortPassword")
        // the desk is free again while the account is stored
        : (await await _desks.Work(() => accounts.Value.Register(email, password), gone), "takenEmail");

    (Account? Account, string Fault) Check(string email, string password)
    {
        if (!attempts.Begin(email))
            return (null, MustWait);
        var account = accounts.Value.SignIn(email, password);
        if (account is not null)
            attempts.Succeed(email);
        return (account, Wrong);
    }
}
