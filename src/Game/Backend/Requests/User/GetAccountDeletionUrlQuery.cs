namespace Velmora.Game.Backend;

/// <summary>The page on which the player can delete himself. Its address carries a ticket that is good for a few minutes.</summary>
public sealed class GetAccountDeletionUrlQuery() : BackendQuery<string>("user.accountDeletionUrl", "query User { user { accountDeletionUrl } }")
{
    public override bool IsQuiet => true;
}
