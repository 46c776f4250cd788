namespace Velmora.Game.Backend;

/// <summary>Currencies and things that are used up. The names are texts that the server understands.</summary>
public enum CurrencyType
{
    None = -1,
    COINS = 0,
    TALENT_TOKENS = 1,
    GEMS = 2,
    StorageTokens = 3,
    StaminaRefill = 4,
    InjuryHeal = 5,
    XP = 6,
    WORLD_STAGE_CURRENCY = 7,
}
