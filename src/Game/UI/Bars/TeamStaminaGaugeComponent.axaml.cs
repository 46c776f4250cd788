using Avalonia.Controls;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>The squad's stamina has been seen to run low.</summary>
public readonly record struct MidLowStaminaEvent;

/// <summary>How fresh the eleven is, in the colour that the server gives it.</summary>
public partial class TeamStaminaGaugeComponent : Button, IInjected
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    Animator _animator = null!;

    public TeamStaminaGaugeComponent() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    public void OnInjected() => _animator = new(this, _frames);

    /// <param name="value">From 0 to 1.</param>
    public void SetValueAndThreshold(float value, StaminaThreshold threshold)
    {
        if (threshold == StaminaThreshold.MidLow) _bus.Publish(new MidLowStaminaEvent());
        Left.Text = $"{value:P0}".Replace(" ", "");
        _animator.Set("Threshold", threshold);
        ShowChange(0);
    }

    /// <summary>How much fresher or more tired a change would make the eleven that isn't made yet.</summary>
    public void ShowChange(int difference)
    {
        Change.Text = $"{difference:+0;-0}";
        Change.IsVisible = difference != 0;
        _animator.Set("worse", difference < 0);
    }
}
