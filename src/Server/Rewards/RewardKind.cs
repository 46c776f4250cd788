namespace Velmora.Server.Rewards;

/// <summary>What can be won beside money and boosters, by the names that clients use.</summary>
static class RewardKind
{
    public const string Pack = "CARD_PACK", Supporters = "CLUB_SUPPORTERS", EventTokens = "EVENT_TOKENS", WeeklyPoints = "WEEKLY_GOAL_POINTS",
        ShopCoins = "VLCOINS", League = "LEAGUE_UNLOCK", LeagueTier = "LEAGUE_TIER_UNLOCK", LeagueBoost = "LEAGUE_STAT_BOOSTS";
}
