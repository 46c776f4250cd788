using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>The player has confirmed his name and his club's.</summary>
public readonly record struct UserInfoSetAnalyticEvent;

/// <summary>A new player gets to know his club.</summary>
public sealed class SetUserInfoGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Bus _bus = null!;

    protected override Task OnEnterAsync(CancellationToken token) => _views.ShowViewAsync(EViewKey.UserInfo, token);

    /// <summary>The view stays until the next one takes its place.</summary>
    protected override Task OnExitAsync(CancellationToken token)
    {
        _bus.Publish(new UserInfoSetAnalyticEvent());
        return Task.CompletedTask;
    }
}
