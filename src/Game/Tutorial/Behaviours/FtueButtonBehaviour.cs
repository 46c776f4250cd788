using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Tutorial;

/// <summary>Points at a button of its own layout: <c>&lt;game:FtueButtonBehaviour Target="SquadPlay" On="Play" /&gt;</c>.</summary>
public class FtueButtonBehaviour : BaseFtueBehaviour
{
    public static readonly StyledProperty<Control?> OnProperty = AvaloniaProperty.Register<FtueButtonBehaviour, Control?>(nameof(On));

    [ResolveByName]
    public Control? On { get => GetValue(OnProperty); set => SetValue(OnProperty, value); }

    /// <summary>A press on a button that is switched off would end the step and do nothing.</summary>
    public override bool CanBeClicked => Place?.IsEffectivelyEnabled == true;

    public override void Clicked() => (Place as Button)?.Press();

    protected override Control? FindTarget() => On;
}
