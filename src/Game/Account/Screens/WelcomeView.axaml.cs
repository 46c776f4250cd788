using Velmora.Game.Framework;

namespace Velmora.Game.Account;

/// <summary>Stands while a player is signed in anew, when the boot screen has gone.</summary>
public partial class WelcomeView : VelmoraBaseView
{
    public WelcomeView() => InitializeComponent();
}
