namespace Velmora.Game;

/// <summary>Stands while a player is signed in anew, when the boot screen has gone.</summary>
public partial class WelcomeView : VelmoraBaseView
{
    public WelcomeView() => InitializeComponent();
}
