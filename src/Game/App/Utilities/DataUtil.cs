using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>Small conversions between the server's texts, the game's types and what the player reads.</summary>
public static partial class DataUtil
{
    static readonly (string Symbol, int Value)[] RomanSymbols =
        [("M", 1000), ("CM", 900), ("D", 500), ("CD", 400), ("C", 100), ("XC", 90), ("L", 50), ("XL", 40), ("X", 10), ("IX", 9), ("V", 5), ("IV", 4), ("I", 1)];

    public static int GetAgeFromBirthTime(DateTime birth, DateTime now) => (now - birth).Days / 365;

    /// <summary>The server's name for a currency.</summary>
    public static string CurrencyTypeToCurrencyFilter(CurrencyType currency) => currency switch
    {
        CurrencyType.TALENT_TOKENS => "TALENT_TOKENS",
        CurrencyType.GEMS => "GEMS",
        CurrencyType.StaminaRefill => "STAMINA_REFILL_BOOSTER",
        CurrencyType.InjuryHeal => "INJURY_HEAL_BOOSTER",
        CurrencyType.WORLD_STAGE_CURRENCY => "WORLD_STAGE_CURRENCY",
        _ => "COINS",
    };

    public static CurrencyType CurrencyFilterToCurrencyType(string currency) => currency switch
    {
        "TALENT_TOKENS" or "TalentTokens" => CurrencyType.TALENT_TOKENS,
        "GEMS" => CurrencyType.GEMS,
        "STAMINA_REFILL_BOOSTER" => CurrencyType.StaminaRefill,
        "INJURY_HEAL_BOOSTER" => CurrencyType.InjuryHeal,
        "WORLD_STAGE_CURRENCY" => CurrencyType.WORLD_STAGE_CURRENCY,
        _ => CurrencyType.COINS,
    };

    /// <summary>An amount with the separators of the player's language.</summary>
    public static string ToAmountText(int amount) => amount.ToString("N0", Terms.Culture);

    public static string ToRomanNumeral(int number)
    {
        if (number is < 0 or > 3999) throw new ArgumentOutOfRangeException(nameof(number), "Roman numeral needs to be between 0 - 3999");
        if (number == 0) return "0";
        var (symbol, value) = RomanSymbols.First(roman => roman.Value <= number);
        return number == value ? symbol : symbol + ToRomanNumeral(number - value);
    }

    /// <summary>Beside Arabic a Roman I would be read as a letter, so there it becomes a figure.</summary>
    public static string? ToReadableNumeral(string? roman) =>
        Terms.Spoken.IsRightToLeft && Enumerable.Range(1, 39).FirstOrDefault(number => ToRomanNumeral(number) == roman) is > 0 and var found ? $"{found}" : roman;

    /// <summary>A text that was broken for display, in one line.</summary>
    public static string BreaklineToOneLinerText(string text) => text.Replace("-<br>", "").Replace("<br>", " ");
}
