using Avalonia.Controls;

namespace Velmora.Game.Leagues;

/// <summary>What may come to lie over a league's squad. <see cref="LeagueSquadBuildingView"/> fills and opens it.</summary>
public partial class LeagueSquadCovers : Panel
{
    public LeagueSquadCovers() => InitializeComponent();
}
