/*
 * Shows the club's crest and name with the league, tier and match tallies of one season, all set
 * by a single call to Init.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Seasons;

/// <summary>The club and its tallies of a season.</summary>
public partial class LeagueSeasonSummaryPanel : UserControl
{
    [Inject] readonly PlayerManager _player = null!;

    public LeagueSeasonSummaryPanel() => InitializeComponent();

    /// <summary>
    /// Crest and name are the club's at the time of the call; without a club the name is empty.
    /// </summary>
    public void Init(SeasonData season)
    {
        (Crest.Source, Club.Text) = (_player.ClubCrest, _player.GetUserClub()?.Name);
        League.Text = $"{Terms.Get(season.LeagueConfig.FullNameLocalizationTerm)} · {Terms.Get("Leagues/Menu/Tier_Number", ("PARAM_VALUE", season.TierConfig.TierNumber))}";
        (Wins.Text, Draws.Text, Losses.Text, Points.Text) = ($"{season.Wins}", $"{season.Draws}", $"{season.Losses}", $"{season.Points}");
    }
}
