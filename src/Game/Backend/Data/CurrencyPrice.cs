namespace Velmora.Game.Backend;

/// <summary>An amount of a currency, which stands under the server's name for it ("GEMS").</summary>
public abstract class CurrencyPrice
{
    public int Price { get; set; }
    public string Currency { get; set; } = "";
}

public sealed class HealPrice : CurrencyPrice;

public sealed class StaminaRefillPrice : CurrencyPrice;

public sealed class TalentScoutPrice : CurrencyPrice;
