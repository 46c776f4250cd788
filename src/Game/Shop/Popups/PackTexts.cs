using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>What popups and tiles say of a pack.</summary>
public static class PackTexts
{
    /// <summary>What is said above the odds of a pack that has no words of its own.</summary>
    public const string OddsOfAnyPack = "MarketMenu/CardPackProbabilitiesSubText";

    /// <summary>In one line.</summary>
    public static string Title(string key, string fallback = "") =>
        RewardUtils.PacksEditionConfig.TryGetLocalizedPackTitle(key, out var title) ? DataUtil.BreaklineToOneLinerText(title) : fallback;

    /// <summary>How many cards, and how good they can be. Nothing while its preview is missing.</summary>
    public static string Holds(CardPackShop pack)
    {
        List<int> ratings = [.. pack.OverallProbabilities.SelectMany(odds => odds.Value)];
        if (pack.Preview is not { TotalCards: > 0 and var cards } || ratings.Count == 0) return "";
        return Holds(cards, $"{ratings.Min()}-{ratings.Max()}");
    }

    public static string Holds(int cards, string ratings) => Terms.Get(cards == 1 ? "MarketMenu/Pack_HoldsOne" : "MarketMenu/Pack_Holds", ("0", cards), ("1", ratings));

    /// <summary>Who can be in it.</summary>
    public static string Odds(string key, string fallbackTerm) => Limits(key) ?? Terms.Get(fallbackTerm);

    /// <summary>None for a pack that can hold anybody.</summary>
    public static string? Limits(string key) =>
        RewardUtils.PacksEditionConfig.GetPackData(key).PackProbabilityText_LocalizeID is { Length: > 0 } term and not OddsOfAnyPack ? Terms.Get(term) : null;
}
