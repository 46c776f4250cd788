namespace Velmora.Game.Backend;

public sealed class GetUnreadSupportMessagesQuery() : BackendQuery<int?>("user.unreadSupportMessages", "query User { user { unreadSupportMessages } }")
{
    public override bool IsQuiet => true;
}

/// <summary>The help page with the player's own messages. Its address is good once.</summary>
public sealed class GetHelpUrlQuery() : BackendQuery<string>("user.helpUrl", "query User { user { helpUrl } }")
{
    public override bool IsQuiet => true;
}
