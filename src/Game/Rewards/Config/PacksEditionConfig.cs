/*
 * Answers by a pack's key what the pack is called, how it looks and whether it counts as a league
 * pack, and by a number of cards which sequence reveals them. The questions about a pack go
 * through GetPackData, which falls back to DefaultPack. A Try method therefore returns false when
 * the pack it ended up with lacks the value, not because the key is unknown. RewardConfig takes
 * its pack pictures from here.
 */
using System.Diagnostics.CodeAnalysis;
using Avalonia.Data;
using Velmora.Game.App;

namespace Velmora.Game.Rewards;

/// <summary>Names and looks of the packs by their keys, and how a number of cards is revealed. A key without an entry gets the default pack's.</summary>
public sealed class PacksEditionConfig
{
    public required PackEditionConfig DefaultPack { get; init; }

    /// <summary>Keys are written in lower case.</summary>
    public Dictionary<string, PackEditionConfig> PacksData { get; init; } = [];

    public List<PackOpeningEntry> PackOpeningSequences { get; init; } = [];

    /// <summary>
    /// The quick lookup relies on keys in lower case; the scan after it still finds an entry whose
    /// key was written with capitals. When the scan finds nothing, FirstOrDefault gives an empty
    /// pair whose Value is null, and that leads on to DefaultPack. A null key takes the same way,
    /// so callers never need to check for one.
    /// </summary>
    public PackEditionConfig GetPackData(string? key) =>
        PacksData.GetValueOrDefault(key?.ToLowerInvariant() ?? "")
        ?? PacksData.FirstOrDefault(pack => pack.Key.Equals(key, StringComparison.InvariantCultureIgnoreCase)).Value
        ?? DefaultPack;

    /// <summary>With exactly these letters.</summary>
    public bool PackDataKeyExist(string key) => PacksData.ContainsKey(key);

    public string GetPackTitleLocTerm(string? key) => GetPackData(key).PackTitle_LocalizeID;

    /// <summary>
    /// An empty or missing term leaves the text null and the answer false, so no lookup is made
    /// without a term.
    /// </summary>
    public bool TryGetLocalizedPackTitle(string key, [NotNullWhen(true)] out string? text, bool englishByDefault = false) =>
        (text = GetPackTitleLocTerm(key) is { Length: > 0 } term ? englishByDefault ? Terms.GetEnglish(term) : Terms.Get(term) : null) != null;

    public bool TryGetLocalizedDiscountText(string key, [NotNullWhen(true)] out string? text) =>
        (text = GetPackData(key).PackDiscountText_LocalizeID is { Length: > 0 } term ? Terms.Get(term) : null) != null;

    /// <param name="text">Follows the language.</param>
    public bool TryGetLocalizedProbabilityText(string key, [NotNullWhen(true)] out BindingBase? text) =>
        (text = GetPackData(key).PackProbabilityText_LocalizeID is { Length: > 0 } term ? Terms.Live(term) : null) != null;

    public bool IsLeaguePack(string key) => GetPackData(key).IsLeaguePack;

    public bool IsBestOfSeries(string key) => GetPackData(key).IsBestOfSeries;

    public bool TryGetPackBackground(string key, [NotNullWhen(true)] out Sprite? texture)
    {
        var pack = GetPackData(key);
        // A pack's own background counts only when its override flag is set and the picture is
        // there. In all other cases the default pack's is used, so the answer is false only if
        // that is missing too.
        return (texture = (pack.OverridePackBackgroundOffer ? pack.PackBackgroundOffer : null) ?? DefaultPack.PackBackgroundOffer) != null;
    }

    /// <param name="sequence">Its key in the content catalogue.</param>
    public bool TryGetPackOpening(int cardCount, [NotNullWhen(true)] out string? sequence) =>
        (sequence = PackOpeningSequences.Find(entry => entry.CardCount == cardCount)?.PackSequence) != null;

    public bool TryGetPacksMaterials(string? key, [NotNullWhen(true)] out PackOpeningVisualsEntry? visuals) => (visuals = GetPackData(key).PackOpeningMaterials) != null;

    /// <summary>
    /// The fallback works on whole entries: a pack that has an entry but no opening materials gives
    /// false here, and doesn't borrow the default pack's texture.
    /// </summary>
    public bool TryGetPackTexture(string key, [NotNullWhen(true)] out Sprite? texture) => (texture = GetPackData(key).PackOpeningMaterials?.Texture) != null;

    public bool TryGetPackTileTexture(string key, [NotNullWhen(true)] out Sprite? texture) => (texture = GetPackData(key).PackOpeningMaterials?.TileTexture) != null;

    public bool TryGetWeeklyDrillBackground(string key, [NotNullWhen(true)] out Sprite? sprite) => (sprite = GetPackData(key).PackWeeklyBanner) != null;

    public bool TryGetPackDailyDealAssetRef(string key, [NotNullWhen(true)] out Sprite? reference) => (reference = GetPackData(key).DailyDealPackTemplate) != null;
}

/// <param name="PackSequence">The key of a <see cref="PackOpeningSequence"/> in the content catalogue.</param>
public sealed record PackOpeningEntry(int CardCount, string PackSequence);
