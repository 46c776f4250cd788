using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>One number of a squad. A new value tells its direction; a change that is only tried stands beside the value until it is taken back.</summary>
public partial class SquadStat : UserControl, IInjected
{
    public static readonly StyledProperty<string?> CaptionProperty = AvaloniaProperty.Register<SquadStat, string?>(nameof(Caption));

    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    int? _value;

    public SquadStat() => InitializeComponent();

    public string? Caption { get => GetValue(CaptionProperty); set => SetValue(CaptionProperty, value); }

    public void OnInjected() => _animator = new(this, _frames);

    public void Set(int value)
    {
        if (_value is { } old && old != value) Detached.Run(() => _animator.PlayAsync(value > old ? "rising" : "falling", Durations.Feast));
        _value = value;
        Value.Text = value.ToString();
        Change.IsVisible = false;
    }

    /// <summary>Gives the direction of the change.</summary>
    /// <param name="isAffecting">It would count now; else it is told in grey.</param>
    public int Preview(int value, bool isMainValueSwap, bool isAffecting)
    {
        var difference = value - (_value ?? value);
        if (isMainValueSwap) Value.Text = value.ToString();
        Change.Text = $"{difference:+0;-0}";
        Change.IsVisible = difference != 0;
        _animator.Set("idle", !isAffecting);
        _animator.Set("better", isAffecting && difference > 0);
        _animator.Set("worse", isAffecting && difference < 0);
        return Math.Sign(difference);
    }
}
