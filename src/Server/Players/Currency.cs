namespace Velmora.Server.Players;

/// <summary>What a player can own an amount of, by the names that clients use.</summary>
static class Currency
{
    public const string Coins = "COINS", Gems = "GEMS", TalentTokens = "TALENT_TOKENS", WorldStage = "WORLD_STAGE_CURRENCY",
        Stamina = "STAMINA_REFILL_BOOSTER", Injury = "INJURY_HEAL_BOOSTER";

    public static readonly string[] Money = [Coins, Gems, TalentTokens, WorldStage];
}
