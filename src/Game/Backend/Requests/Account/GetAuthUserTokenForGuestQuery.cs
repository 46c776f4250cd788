namespace Velmora.Game.Backend;

/// <summary>Makes a new guest with a club of his own.</summary>
public sealed class GetAuthUserTokenForGuestQuery() : BackendMutation<AccountTokens>(
    "user.registerGuestUser.tokens", "query User { user { registerGuestUser { userId platformUserId tokens { access refresh } } } }")
{
    public override bool NeedsPlayer => false;

    public override bool IsQuiet => true;
}
