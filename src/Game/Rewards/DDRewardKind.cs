namespace Velmora.Game.Rewards;

/// <summary>The kinds of reward that drills and events give. The names are those of <see cref="RewardKinds"/>.</summary>
public enum DDRewardKind
{
    COINS = 0,
    WEEKLY_GOAL_POINTS = 1,
    CLUB_SUPPORTERS = 2,
    CARD_PACK = 3,
    VLCOINS = 4,
    STAMINA_REFILL_BOOSTER = 5,
    INJURY_HEAL_BOOSTER = 6,
    GEMS = 7,
    WORLD_STAGE_CURRENCY = 8,
    TALENT_TOKENS = 9,
}
