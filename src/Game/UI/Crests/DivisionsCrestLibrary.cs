using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.UI;

/// <summary>How a division shows itself.</summary>
public static class DivisionsCrestLibrary
{
    /// <summary>A division without a crest of its own gets the plainest.</summary>
    public static IImage GetCrestSprite(string? division) => Pictures.DivisionCrest(division ?? "");

    /// <summary>Such as "Silver II"; empty without a division.</summary>
    public static string GetTierName(this PlayerManager player, string? division, int tierId) =>
        StringToLocalizationKey.LocalizeDivision(division) is { } name ? $"{name} {DataUtil.ToReadableNumeral(player.Tiers.FirstOrDefault(tier => tier.Id == tierId)?.Rank)}".TrimEnd() : "";
}
