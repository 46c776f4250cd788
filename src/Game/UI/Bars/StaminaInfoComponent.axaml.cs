using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>How fresh the eleven is, in a word. Pressed, it explains what that means.</summary>
public partial class StaminaInfoComponent : Button
{
    public StaminaInfoComponent() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    public void SetThreshold(StaminaThreshold threshold)
    {
        Band.SetTerm($"SquadsMenu/Stamina/{threshold}");
        foreach (var band in Enum.GetValues<StaminaThreshold>()) Classes.Set($"State-{band}", band == threshold);
    }
}
