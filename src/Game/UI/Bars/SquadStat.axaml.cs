using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>One number of a squad. It counts to a new value and tells its direction; a change that is only tried stands beside the value until it is taken back.</summary>
public partial class SquadStat : UserControl, IInjected
{
    public static readonly StyledProperty<string?> CaptionProperty = AvaloniaProperty.Register<SquadStat, string?>(nameof(Caption));

    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    int? _value;
    int? _written;
    int _counts;

    public SquadStat() => InitializeComponent();

    public string? Caption { get => GetValue(CaptionProperty); set => SetValue(CaptionProperty, value); }

    public void OnInjected() => _animator = new(this, _frames);

    /// <param name="isAffecting">A difference to the value before counts; else it is told in grey.</param>
    public void Set(int value, bool isAffecting = true)
    {
        if (_value is { } old && old != value) Detached.Run(() => _animator.PlayAsync(!isAffecting ? "greyed" : value > old ? "rising" : "falling", Durations.Feast));
        _value = value;
        CountTo(value);
        ShowDifference(0);
    }

    /// <summary>Gives the direction of the change.</summary>
    /// <param name="isMainValueSwap">The value is shown as well. Otherwise it stays, and the difference is what tiredness does to it.</param>
    /// <param name="isAffecting">It would count now; else it is told in grey.</param>
    public int Preview(int value, bool isMainValueSwap, bool isAffecting)
    {
        var difference = value - (_value ?? value);
        if (isMainValueSwap) CountTo(value);
        ShowDifference(difference);
        Tiredness.IsVisible = !isMainValueSwap;
        _animator.Set("idle", !isAffecting);
        _animator.Set("better", isAffecting && difference > 0);
        _animator.Set("worse", isAffecting && difference < 0);
        return Math.Sign(difference);
    }

    void ShowDifference(int difference)
    {
        Change.Text = $"{difference:+0;-0}";
        Difference.IsVisible = difference != 0;
        _animator.Set("changed", difference != 0);
    }

    void CountTo(int value)
    {
        var (count, from) = (++_counts, _written ?? value);
        if (from == value || !IsEffectivelyVisible) Write(value);
        else Detached.Run(() => _frames.TweenAsync(from, value, Durations.Reveal, Write, token: this.LifetimeToken()));

        void Write(double number)
        {
            // a newer value goes on from where this one had come
            if (count != _counts) return;
            _written = (int)Math.Round(number);
            Value.Text = _written.ToString();
        }
    }
}
