using System.Security.Cryptography;
using Velmora.Server.Changes;
using Velmora.Server.Storage;

namespace Velmora.Server.Accounts;

/// <param name="Email">Null for a guest.</param>
/// <param name="Player">Whom the account plays; null until it first signs in.</param>
sealed record Account(string Id, string? Email, string? Password, string? Player);

/// <summary>Who may sign in. Several accounts may play one player: a guest's own, and the one that has taken the guest over.</summary>
sealed class AccountStore(Database data, Transactions transactions)
{
    const int Rounds = 210_000;

    static readonly string NobodysPassword = Hash("");

    public Account? Find(string id) => First("id = $value", id);

    /// <summary>The account that plays this player: the one with an e-mail, if there is one.</summary>
    public Account? Of(string player) => First("player = $value order by email desc", player);

    /// <returns>The account's id.</returns>
    public string AddGuest(string player)
    {
        var id = Guid.NewGuid().ToString();
        data.Run("insert into accounts (id, player) values ($id, $player)", ("$id", id), ("$player", player));
        return id;
    }

    /// <summary>Null when the e-mail has an account already.</summary>
    public Task<Account?> Register(string email, string password)
    {
        var account = new Account(Guid.NewGuid().ToString(), email.ToLowerInvariant(), Hash(password), null);
        return transactions.Run(_ => data.Run("insert into accounts (id, email, password) values ($id, $email, $password) on conflict (email) do nothing",
            ("$id", account.Id), ("$email", account.Email), ("$password", account.Password)) == 1 ? account : null);
    }

    /// <summary>Takes as long for an unknown e-mail as for a wrong password.</summary>
    public Account? SignIn(string email, string password)
    {
        var account = First("email = $value", email.ToLowerInvariant());
        return Matches(password, account?.Password ?? NobodysPassword) ? account : null;
    }

    public void Play(Account account, string player) =>
        data.Run("update accounts set player = $player where id = $id and player is null", ("$player", player), ("$id", account.Id));

    Account? First(string condition, string value) => data.First($"select id, email, password, player from accounts where {condition}",
        r => new Account(r.GetString(0), r[1] as string, r[2] as string, r[3] as string), ("$value", value));

    static string Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(16);
        return $"{Rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(Hash(password, salt, Rounds))}";
    }

    static byte[] Hash(string password, byte[] salt, int rounds) => Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, 32);

    static bool Matches(string password, string stored) =>
        stored.Split('.') is [var rounds, var salt, var hash]
        && CryptographicOperations.FixedTimeEquals(Hash(password, Convert.FromBase64String(salt), int.Parse(rounds)), Convert.FromBase64String(hash));
}
