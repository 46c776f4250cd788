/*
 * Shows one message until a press, another call of Close or the end of its delay, then plays the
 * outro and destroys the control; the task of Play spans all of it.
 */
using Avalonia.Controls;
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>One toast.</summary>
public partial class ToastNotifComponent : UserControl
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    bool _isClosed;

    public ToastNotifComponent() => InitializeComponent();

    /// <summary>Ends when the toast has gone, whatever the reason.</summary>
    public async Task Play(ToastNotificationData notification)
    {
        Message.SetTerm(notification.Term, ("PARAM_VALUE", notification.Data));
        Plate.Classes.Add(notification.Type.ToString());
        _sounds.Post(Plate.Classes.Contains("Error") ? "AUE_UI_NOTIFICATION_GENERIC_ERROR" : "AUE_UI_NOTIFICATION_ASSISTANTTEXT");
        // A delay of 0 or less puts the end at infinity, so time alone never closes the toast.
        var end = notification.Delay > 0 ? _frames.UnscaledTime + notification.Delay : double.PositiveInfinity;
        // Close only sets a flag that is polled here, so a press during the outro changes nothing.
        await _frames.Until(() => _isClosed || _frames.UnscaledTime >= end, this.LifetimeToken());
        await new Animator(this, _frames).PlayAsync("outro", Durations.Quick);
        this.Destroy();
    }

    public void Close() => _isClosed = true;

    void OnTouch(object? sender, RoutedEventArgs e) => Close();
}
