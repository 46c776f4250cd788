using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>Shows how long something still lasts: <c>&lt;game:TimerPanel Classes="countdown" /&gt;</c>, then <see cref="Init"/>.</summary>
public sealed class TimerPanel : ContentControl
{
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;

    readonly TextBlock _text = new();
    CancellationTokenSource _countdown = new();

    /// <summary>Some scripts reach beyond their line.</summary>
    public TimerPanel() => (Content, ClipToBounds) = (_text, false);

    /// <summary>Tells the time that is left whenever the text is written.</summary>
    public event Action<TimeSpan>? Ticked;

    /// <summary>Counts down to the seconds and picks the words that fit; else the panel tells days, or hours and minutes.</summary>
    public bool UseFormattedTimeLeftDynamic { get; set; }

    /// <summary>Of a day and more it tells the days alone, spelled out.</summary>
    public bool UseLongFormat { get; set; }

    /// <summary>The words say that this is what is left.</summary>
    public bool UseLeftFormat { get; set; }

    /// <summary>A term and its parameters for the time that is left, in place of the panel's own words.</summary>
    public Func<TimeSpan, (string Term, (string Name, object? Value)[] Parameters)>? Format { get; set; }

    protected override Type StyleKeyOverride => typeof(ContentControl);

    /// <summary>Counts to this time, in the place of an earlier one. Without a time the text stays as it is.</summary>
    /// <param name="onTimerFinished">Called once, at once when the time has passed already.</param>
    public void Init(DateTime? end, Action? onTimerFinished = null)
    {
        IsVisible = true;
        _countdown.Cancel();
        _countdown = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken());
        if (end is { } time) Detached.Run(() => Count(time, onTimerFinished, _countdown.Token));
    }

    protected override void OnPropertyChanged(AvaloniaPropertyChangedEventArgs change)
    {
        base.OnPropertyChanged(change);
        if (change.Property == IsVisibleProperty && !IsVisible) _countdown.Cancel();
    }

    async Task Count(DateTime end, Action? onTimerFinished, CancellationToken token)
    {
        while (true)
        {
            var left = end - _time.GetServerTime();
            if (left < TimeSpan.Zero) left = TimeSpan.Zero;
            Show(left);
            Ticked?.Invoke(left);
            if (left == TimeSpan.Zero) break;
            var unit = UseFormattedTimeLeftDynamic && left.TotalMinutes <= 60 ? TimeSpan.TicksPerSecond : TimeSpan.TicksPerMinute;
            // the text changes with the next full second or minute
            await _frames.DelayUntil(end.AddTicks((left.Ticks - 1) % unit + 1 - left.Ticks), _time.GetServerTime, token);
        }
        onTimerFinished?.Invoke();
    }

    void Show(TimeSpan left)
    {
        var (term, parameters) = Format != null ? Format(left)
            : UseFormattedTimeLeftDynamic ? DataUtil.FormattedTimeLeftDynamic(left, UseLongFormat, UseLeftFormat)
            : left.Days > 0 ? ("DailyDrillsMenu/TimeLeftWeekly", [("0", left.Days)])
            : ("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(left));
        _text.SetTerm(term, parameters);
    }
}
