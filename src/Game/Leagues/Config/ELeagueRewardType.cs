/*
 * Tells what a season reward is: SeasonRewardConfig reads its value as a tier or league id only
 * for the two unlock kinds, and uses the member's name to look up the picture for kinds other than
 * packs.
 */
namespace Velmora.Game.Leagues;

/// <summary>Named as the server names them.</summary>
public enum ELeagueRewardType
{
    NONE = 0,
    COINS = 1,
    GEMS = 2,
    CARD_PACK = 3,
    LEAGUE_TIER_UNLOCK = 4,
    LEAGUE_UNLOCK = 5,
    CLUB_SUPPORTERS = 6,
    CARD = 7,
    CARD_XP = 8,
    WEEKLY_GOAL_POINTS = 9,
    TALENT_TOKENS = 10,
    TALENT_SCOUT_POINTS = 11,
    EVENT_TOKENS = 12,
    LEAGUE_PRESTIGE_POINTS = 13,
    STAMINA_REFILL_BOOSTER = 14,
    INJURY_HEAL_BOOSTER = 15,
    WORLD_STAGE_CURRENCY = 16,
}
