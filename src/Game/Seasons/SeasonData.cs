using Velmora.Game.Backend;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>What one match has brought.</summary>
public readonly record struct MatchGains(int Points, int? Xp, int Coins, int Supporters, int EventTokens, int StageCurrency = 0);

/// <summary>The season that is being played, as far as the player has seen it.</summary>
public sealed class SeasonData(LeagueConfig league, LeagueTierConfig tier)
{
    public int LeagueId => league.Id;
    public int TierId => tier.Id;
    public LeagueConfig LeagueConfig => league;
    public LeagueTierConfig TierConfig => tier;
    public int TotalMatchesToPlay => tier.TotalMatchPerSeason;

    /// <summary>All that its matches have brought, also in earlier visits.</summary>
    public SeasonSummary Summary { get; set; } = new();

    public int Points => Summary.CurrentPoints;
    public int Wins => Summary.Wins;
    public int Losses => Summary.Losses;
    public int Draws => Summary.Draws;
    public int RewardedDueloTokens => Summary.EventTokens;
    public int RewardedClubSupporterPoints => Summary.Supporters;
    public int RewardedCoins => Summary.Coins;

    /// <summary>Of the next match to play; -1 when the player's progress in the league isn't known.</summary>
    public int CurrentMatchIndex { get; set; }

    public bool IsOver => CurrentMatchIndex >= TotalMatchesToPlay;

    /// <summary>Since the screen opened: the squad hands it out at each return.</summary>
    public List<XpDistributionData> XpDistributions { get; } = [];

    /// <summary>The first card of the pack that the season's track gave last.</summary>
    public CardData? RewardedCard { get; set; }

    /// <summary>The prize of the season's free kick.</summary>
    public RewardData? FreeKick { get; set; }

    /// <summary>The guide's, once the season is over.</summary>
    public AdvicesResult? Advice { get; set; }

    /// <summary>The league's prestige points when the season's screen opened.</summary>
    public int? SessionStartingPoints { get; set; }

    public XpDistributionData? GetXpDistributionData(string cardId) => XpDistributions.Find(earned => earned.CardId == cardId);

    /// <summary>The server's account of the whole season holds also what the game hasn't heard of.</summary>
    public void End(EndedSeason season)
    {
        (Summary, CurrentMatchIndex) = (season.SeasonSummary, TotalMatchesToPlay);
        if (season.FreeKick is { } won) FreeKick = RewardUtils.GetRewardData([won]);
    }

    public void Count(EMatchResult result, MatchGains gains) => Summary = new(
        Wins + (result == EMatchResult.Win ? 1 : 0), Losses + (result == EMatchResult.Lost ? 1 : 0), Draws + (result == EMatchResult.Draw ? 1 : 0),
        Points + gains.Points, RewardedCoins + gains.Coins, RewardedClubSupporterPoints + gains.Supporters, RewardedDueloTokens + gains.EventTokens);
}
