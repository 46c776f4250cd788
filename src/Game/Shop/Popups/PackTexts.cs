using Velmora.Game.App;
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

    /// <summary>Who can be in it.</summary>
    public static string Odds(string key, string fallbackTerm) =>
        Terms.Get(RewardUtils.PacksEditionConfig.GetPackData(key).PackProbabilityText_LocalizeID is { Length: > 0 } term and not OddsOfAnyPack ? term : fallbackTerm);
}
