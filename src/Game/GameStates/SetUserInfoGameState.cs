using Velmora.Game.Account;
using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>The player has confirmed his name and his club's.</summary>
public readonly record struct UserInfoSetAnalyticEvent;

/// <summary>A new player gets to know his club. Who closes the game here begins here again.</summary>
public sealed class SetUserInfoGameState : VelmoraGameState
{
    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly UserInfoService _names = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Bus _bus = null!;

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _names.IsUnconfirmed = true;
        await _views.ShowViewAsync(EViewKey.UserInfo, token);
        _states.FinishInitialLoading();
    }

    /// <summary>The view stays until the next one takes its place.</summary>
    protected override Task OnExitAsync(CancellationToken token)
    {
        _bus.Publish(new UserInfoSetAnalyticEvent());
        return Task.CompletedTask;
    }
}
