using Avalonia.Controls;

namespace Velmora.Game.Leagues;

/// <summary>What a league puts around the pitch: its crest and tier, demands and boosts, prestige, and Play. <see cref="LeagueSquadBuildingView"/> fills it.</summary>
public partial class LeagueSquadControls : Panel
{
    public LeagueSquadControls()
    {
        InitializeComponent();
        PrestigeTarget.On = Reputation.Button;
    }
}
