/*
 * Holds the strings by which rewards are matched, case included, against the kind in a bundle; a
 * changed letter would raise no error, the reward would just not be found.
 */
namespace Velmora.Game.Rewards;

/// <summary>What can be won, by the server's names.</summary>
public static class RewardKinds
{
    public const string Coins = "COINS";
    public const string Gems = "GEMS";
    public const string Supporters = "CLUB_SUPPORTERS";
    public const string EventTokens = "EVENT_TOKENS";
    public const string TalentTokens = "TALENT_TOKENS";
    public const string StaminaBooster = "STAMINA_REFILL_BOOSTER";
    public const string InjuryBooster = "INJURY_HEAL_BOOSTER";
    public const string StageCurrency = "WORLD_STAGE_CURRENCY";
    public const string WeeklyPoints = "WEEKLY_GOAL_POINTS";
    public const string ShopCoins = "VLCOINS";
    /// <summary>
    /// RewardUtils.Gather sums the other kinds, but gives each pack after the first its own popup.
    /// </summary>
    public const string CardPack = "CARD_PACK";
    public const string CardPlayerEdition = "CARD_PLAYER_EDITION";
    public const string LeagueUnlock = "LEAGUE_UNLOCK";
    public const string LeagueTierUnlock = "LEAGUE_TIER_UNLOCK";
    public const string LeagueBoost = "LEAGUE_STAT_BOOSTS";
}
