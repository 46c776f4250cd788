namespace Velmora.Server.Rewards;

/// <summary>What can be won beside money and boosters, by the names that clients use.</summary>
static class RewardKind
{
    /// <summary>A new deal is never claimed: asking for the deal uses it up.</summary>
    public const string ScoutPoints = "TALENT_SCOUT_POINTS", ScoutRefresh = "SCOUT_REFRESH";

    public const string Pack = "CARD_PACK", Supporters = "CLUB_SUPPORTERS", EventTokens = "EVENT_TOKENS", WeeklyPoints = "WEEKLY_GOAL_POINTS",
        ShopCoins = "VLCOINS", League = "LEAGUE_UNLOCK", LeagueTier = "LEAGUE_TIER_UNLOCK", LeagueBoost = "LEAGUE_STAT_BOOSTS";

    /// <summary>The card of one footballer, by his id.</summary>
    public const string Card = "CARD_PLAYER_EDITION";
}
