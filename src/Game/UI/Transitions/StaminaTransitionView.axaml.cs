/*
 * Bursts sparks from the centre when played, and lets a press or key end the effect early through
 * SkipVFX.
 */
namespace Velmora.Game.UI;

/// <summary>Plays while tired legs are refilled.</summary>
public partial class StaminaTransitionView : VFXTransitionView
{
    public StaminaTransitionView()
    {
        InitializeComponent();
        (StartSound, CanSkip) = ("AUE_SQUAD_STAMINA_ICON_ANIMATION", true);
    }

    protected override void OnPlay() => Sparks.Play(Bursts.Sparks, Bounds.Center);
}
