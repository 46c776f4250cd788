/*
 * Slides a drill's row in from above, lets it progress and slides it out again. Each wait takes
 * the view's closing token, so closing the view ends the sequence at whatever step it has reached.
 */
using Avalonia.Animation.Easings;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

/// <summary>A drill that has advanced comes down as it was, grows, and goes again.</summary>
public partial class DailyDrillsToastNotificationView : VelmoraBaseView
{
    const double SecondsBeforeProgress = 0.2, SecondsShown = 2, Away = -280;

    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;

    readonly TranslateTransform _place = new();

    public DailyDrillsToastNotificationView()
    {
        InitializeComponent();
        Row.RenderTransform = _place;
    }

    /// <summary>Ends when it has gone, also when the view is taken away.</summary>
    public async Task ShowTaskAsync(DailyUpdate update)
    {
        // Read once, so the waits and the catch below use the same token.
        var closing = CloseCancellationToken;
        try
        {
            Row.IsVisible = true;
            // The row starts from the old state, because UpdateProgression grows the bar from what
            // was last shown.
            Row.Init(update.From);
            await _frames.TweenAsync(Away, 0, Durations.Move, y => _place.Y = y, new CubicEaseOut(), closing);
            await _frames.Delay(SecondsBeforeProgress, closing);
            _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_DAILYDRILLS);
            Row.UpdateProgression(update);
            await _frames.Delay(SecondsShown, closing);
            await _frames.TweenAsync(0, Away, Durations.Quick, y => _place.Y = y, new CubicEaseIn(), closing);
        }
        catch (OperationCanceledException) when (closing.IsCancellationRequested)
        {
        }
        // Reached after a normal end and after closing; other failures pass the catch and skip it.
        Row.IsVisible = false;
    }
}
