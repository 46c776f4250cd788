using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>How fresh the eleven is, in the colour that the server gives it.</summary>
public partial class TeamStaminaGaugeComponent : Button, IInjected
{
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;

    public TeamStaminaGaugeComponent() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    public void OnInjected() => _animator = new(this, _frames);

    /// <param name="value">From 0 to 1.</param>
    public void SetValueAndThreshold(float value, StaminaThreshold threshold)
    {
        Left.Text = $"{value * 100:0}{Terms.Spoken.PercentSign}";
        Slider.Value = value;
        _animator.Set("ColorState", threshold);
        _animator.Set("IsCritical", threshold > StaminaThreshold.MidHigh);
    }

    /// <summary>How much fresher or more tired a change would make the eleven that isn't made yet.</summary>
    public void SetSwapStats(int difference)
    {
        Change.Text = $"{difference:+ 0;- 0}";
        Change.IsVisible = difference != 0;
        _animator.Set("worse", difference < 0);
        if (difference != 0) Detached.Run(() => _animator.PlayAsync("ValuePopup", Durations.Move));
    }
}
