using Avalonia.Controls;
using Avalonia.Input.Platform;

namespace Velmora.Tests;

// What lies around the game's window.
public sealed partial class Journey
{
    /// <summary>Blocked until a journey opens it, so that nobody else is asked about reminders.</summary>
    public Tray Tray { get; } = new();

    public void Minimise() => _run.TellPause(true);

    public void ComeBack()
    {
        _run.TellPause(false);
        _run.TellFocus(true);
    }

    /// <summary>There is no browser beside a journey: the player copies the address that the game would open.</summary>
    public async Task<string> CopyAddress()
    {
        await Press(Terms.Get("Common/Copy"));
        return (await TopLevel.GetTopLevel(Stage)!.Clipboard!.TryGetTextAsync())!;
    }
}

public sealed class Tray : INotificationTray
{
    public event Action<int>? Pressed;

    public bool IsBlocked { get; set; } = true;

    public List<GameNotification> Shown { get; } = [];

    public Task<bool> Show(GameNotification notification, GameNotificationChannel channel)
    {
        Shown.Add(notification);
        return Task.FromResult(true);
    }

    public void Dismiss(int id) => Shown.RemoveAll(shown => shown.Id == id);

    public void Press(GameNotification notification) => Pressed?.Invoke(notification.Id!.Value);
}
