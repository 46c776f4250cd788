namespace Velmora.Game;

/// <summary>The player has confirmed his name and his club's.</summary>
public readonly record struct UserInfoSetAnalyticEvent;

/// <summary>A new player gets to know his club.</summary>
public sealed class SetUserInfoGameState : VelmoraGameState
{
    IViewService _views = null!;
    Bus _bus = null!;

    public void Inject(IViewService views, Bus bus)
    {
        _views = views;
        _bus = bus;
    }

    protected override Task OnEnterAsync(CancellationToken token) => _views.ShowViewAsync(EViewKey.UserInfo, token);

    /// <summary>The view stays until the next one takes its place.</summary>
    protected override Task OnExitAsync(CancellationToken token)
    {
        _bus.Publish(new UserInfoSetAnalyticEvent());
        return Task.CompletedTask;
    }
}
