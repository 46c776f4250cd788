using Velmora.Game.Account;

namespace Velmora.Game.Tutorial;

/// <summary>The player has come back to an account of his, not made a new one.</summary>
public sealed class FullyLoggedInRequirement : FtueRequirement
{
    [Inject] readonly LoginService _login = null!;

    public override bool IsMet() => _login.LoginTrigger == LoginTrigger.ExistingUserFlow;
}
