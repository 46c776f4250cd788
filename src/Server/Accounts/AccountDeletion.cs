using Microsoft.AspNetCore.Http;
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Pages;
using Velmora.Server.Players;
using Velmora.Server.Support;

namespace Velmora.Server.Accounts;

/// <summary>A page on which a player deletes himself, with his accounts and all that is his. The game fetches the ticket that proves who he is.</summary>
sealed class AccountDeletion(Tokens tokens, PlayerStore players, Transactions transactions, SupportDesk support, WebPages pages) : IOperations
{
    public const string Path = "/account/delete";

    [Query("user.accountDeletionUrl")]
    public ServedPath Address(Player player) => new($"{Path}?ticket={tokens.Make(TokenKind.Deletion, player.Id)}");

    /// <summary>Only asks: browsers also open pages that nobody has chosen.</summary>
    public IResult Ask(HttpRequest request) => Holder(request) is { } player ? pages.Show(request, "delete-account", player.Club.Name) : NoTicket(request);

    public async Task<IResult> Delete(HttpRequest request)
    {
        if (Holder(request) is not { } player)
            return NoTicket(request);
        await transactions.Run(transaction => transaction.Delete(player.Id));
        support.Forget(player.Id);
        return pages.Show(request, "account-deleted");
    }

    Player? Holder(HttpRequest request) => tokens.Subject(TokenKind.Deletion, request.Query["ticket"]) is { } id ? players.Find(id) : null;

    IResult NoTicket(HttpRequest request) => pages.Show(request, "delete-account-help");
}
