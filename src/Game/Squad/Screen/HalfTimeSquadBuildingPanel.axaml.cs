using Avalonia.Controls;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Squad;

/// <summary>How the match stands, and how many seconds are left for changes, if they are counted.</summary>
public partial class HalfTimeSquadBuildingPanel : Border
{
    public HalfTimeSquadBuildingPanel() => InitializeComponent();

    public void UpdateHalfTimeTimer(int seconds) => (Timer.Text, TimeLeft.IsVisible) = ($"{seconds}", true);

    public void UpdateClubCrest(PlayerManager player) => (HomeCrest.Source, AwayCrest.Source) = (player.ClubCrest, player.GetOpponentSquad()?.ClubCrest);

    public void UpdateMatchScore(int home, int away) => (HomeScore.Text, AwayScore.Text) = ($"{home}", $"{away}");
}
