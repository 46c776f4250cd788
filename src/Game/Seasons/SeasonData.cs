using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>The season that is being played, as far as the player has seen it.</summary>
public sealed class SeasonData(LeagueConfig league, LeagueTierConfig tier)
{
    public int LeagueId => league.Id;
    public int TierId => tier.Id;
    public LeagueConfig LeagueConfig => league;
    public LeagueTierConfig TierConfig => tier;
    public int TotalMatchesToPlay => tier.TotalMatchPerSeason;

    public int Points { get; set; }
    public int Wins { get; set; }
    public int Losses { get; set; }
    public int Draws { get; set; }

    /// <summary>Of the next match to play; -1 when the player's progress in the league isn't known.</summary>
    public int CurrentMatchIndex { get; set; }

    public List<XpDistributionData> XpDistributions { get; } = [];

    /// <summary>The first card of the pack that the season's track gave last.</summary>
    public CardData? RewardedCard { get; set; }

    /// <summary>The league's prestige points when the season's screen opened.</summary>
    public int? SessionStartingPoints { get; set; }

    // what the matches have paid since then
    public int RewardedDueloTokens { get; set; }
    public int RewardedClubSupporterPoints { get; set; }
    public int RewardedCoins { get; set; }

    public XpDistributionData? GetXpDistributionData(string cardId) => XpDistributions.Find(earned => earned.CardId == cardId);
}
