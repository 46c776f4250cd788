using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The club and its tallies of a season.</summary>
public partial class LeagueSeasonSummaryPanel : UserControl
{
    [Inject] readonly PlayerManager _player = null!;

    public LeagueSeasonSummaryPanel() => InitializeComponent();

    public void Init(SeasonData season)
    {
        (Crest.Source, Club.Text) = (_player.ClubCrest, _player.GetUserClub()?.Name);
        League.Text = $"{Terms.Get(season.LeagueConfig.FullNameLocalizationTerm)} · {Terms.Get("Leagues/Menu/Tier_Number", ("PARAM_VALUE", season.TierConfig.TierNumber))}";
        (Wins.Text, Draws.Text, Losses.Text, Points.Text) = ($"{season.Wins}", $"{season.Draws}", $"{season.Losses}", $"{season.Points}");
    }
}
