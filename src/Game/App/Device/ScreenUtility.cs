namespace Velmora.Game.App;

/// <summary>Keeps the screen from going dark while the player only watches.</summary>
public sealed class ScreenUtility(GameOptions options) : IDisposable
{
    Task<IDisposable?>? _awake;

    public bool IsKeptAwake => _awake != null;

    public void SetNeverSleepTimeout() => _awake ??= options.KeepAwake();

    public void SetSystemSleepTimeout()
    {
        if (_awake is not { } awake) return;
        _awake = null;
        Detached.Run(async () => (await awake)?.Dispose());
    }

    public void Dispose() => SetSystemSleepTimeout();
}
