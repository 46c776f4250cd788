using Microsoft.AspNetCore.Http;
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Accounts;

/// <summary>From an account to its player.</summary>
sealed class SignInOperations(AccountStore accounts, Newcomers newcomers, Tokens tokens) : IOperations
{
    /// <summary>The proof that a guest's player is the caller's own: the game token with which he has played so far.</summary>
    public const string GuestToken = "X-Velmora-Guest-Token";

    [Mutation("user.registerGuestUser", Anyone = true)]
    public object RegisterGuest(Transaction transaction, IHeaderDictionary headers)
    {
        var player = newcomers.Welcome(transaction, Language(headers.AcceptLanguage));
        var account = accounts.AddGuest(player.Id);
        return new
        {
            userId = player.Id,
            platformUserId = account,
            tokens = new { access = tokens.Make(TokenKind.Access, account), refresh = tokens.Make(TokenKind.Refresh, account) },
        };
    }

    [Mutation("user.authenticate", Anyone = true)]
    public object Authenticate(Transaction transaction, IHeaderDictionary headers, string token, string userLanguage = "en", string? guestUserId = null)
    {
        var account = tokens.Subject(TokenKind.Access, token) is { } id ? accounts.Find(id) : null;
        if (account is null)
            throw new Refusal("Sign in again.", "unauthenticated");
        if (account.Player is null)
            accounts.Play(account, string.IsNullOrEmpty(guestUserId) ? newcomers.Welcome(transaction, Language(userLanguage)).Id : Guest(guestUserId, headers[GuestToken]));
        var player = transaction.Player(accounts.Find(account.Id)!.Player!);
        var staysBehind = !string.IsNullOrEmpty(guestUserId) && guestUserId != player.Id;
        // until the guest has decided, the account's player may be in a match elsewhere
        if (!staysBehind)
            transaction.Announce(new SignedIn(player));
        return new
        {
            token = tokens.Make(TokenKind.Game, player.Id),
            ftueCompleted = player.FtueCompleted,
            // the client asks the guest whether he wants that
            otherClub = staysBehind ? player.Club.Name : null,
        };
    }

    static string Language(string? asked) => asked is { Length: > 0 and < 10 } ? asked : "en";

    string Guest(string player, string? proof) =>
        tokens.Subject(TokenKind.Game, proof) == player && accounts.Of(player) is { Email: null }
            ? player
            : throw new Refusal("This guest's game can't be taken over.", "guest_refused");
}
