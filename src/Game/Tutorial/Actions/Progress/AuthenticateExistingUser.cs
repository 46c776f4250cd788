using Velmora.Game.Account;

namespace Velmora.Game.Tutorial;

/// <summary>Signs the player in again like the last time. The script goes on meanwhile.</summary>
public sealed class AuthenticateExistingUser : BaseFtueAction
{
    const double Delay = 0.25;

    [Inject] readonly AuthenticationManager _authentication = null!;

    protected override void StartInternal() => Run(async token =>
    {
        await Frames.Delay(Delay, token);
        Complete();
        await _authentication.AutoLoginAsync();
    });
}
