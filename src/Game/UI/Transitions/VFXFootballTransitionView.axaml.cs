namespace Velmora.Game.UI;

/// <summary>Plays on the way into a match of a season, with the ball of its league.</summary>
public partial class VFXFootballTransitionView : VFXTransitionView
{
    public VFXFootballTransitionView()
    {
        InitializeComponent();
        StartSound = "AUE_QUICKMATCH_TRANSITION_MATCH";
    }

    public override bool IsQuiet => false;

    public Task SetMaterial(string countryCode) => Ball.SetMaterial(countryCode);
}
