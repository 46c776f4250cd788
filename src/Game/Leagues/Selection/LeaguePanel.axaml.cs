/*
 * Fills one league's tile and passes a press on it to OnLeagueSelected with the league it shows.
 * Init must run before the tile is pressed, as League is null until then; its texts are set at
 * once, while the crest and then the stadium are awaited.
 */
using Avalonia.Controls;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Daily;

namespace Velmora.Game.Leagues;

/// <summary>One league to choose: its ground with the crest of the player's tier, or dark, with the club level that opens it.</summary>
public partial class LeaguePanel : UserControl
{
    [Inject] readonly ClubProgressionService _club = null!;

    public LeaguePanel()
    {
        InitializeComponent();
        Tile.Click += (_, _) => OnLeagueSelected?.Invoke(League);
    }

    public event Action<LeagueConfig>? OnLeagueSelected;

    public LeagueConfig League { get; private set; } = null!;

    /// <param name="currentTier">Its number.</param>
    public async Task Init(LeagueConfig league, bool isUnlocked, int currentTier)
    {
        League = league;
        Classes.Set("unlocked", isUnlocked);
        Lock.IsVisible = !isUnlocked;
        // Seen only on a league that is still locked although the club has reached its level.
        Earned.IsVisible = !isUnlocked && _club.HasReached(league.ClubLevelToUnlock);
        DailyDeal.Init(league);
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        if (isUnlocked) Standing.SetTerm("Leagues/Menu/Tier_Number", ("PARAM_VALUE", currentTier));
        else Standing.SetTerm("Leagues/Requirements/ClubLevel", ("PARAM_VALUE", league.ClubLevelToUnlock?.ToString() ?? "??"));
        // The player's tier counts only for an open league; a locked one gets the crest without a
        // tier.
        await TierIcon.InitAsync(isUnlocked ? currentTier : LeagueTierIcon.NoTier, league.CountryCode);
        await StadiumImage.Show(isUnlocked ? league.StadiumURL : league.StadiumURL + Stadiums.Closed);
    }
}
