/*
 * Chooses the picture, colour and sound for a reward or currency. GetSprite tries several sources
 * in turn: the pictures by amount, the entries by kind, the pack's foil, and last a default. Packs
 * are looked up through RewardUtils.PacksEditionConfig, which answers unknown keys with the
 * default pack, so the order of these steps decides what an unknown kind looks like. The tables by
 * amount share one rule, kept in Reached.
 */
using System.Diagnostics.CodeAnalysis;
using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>The pictures, sounds and colours of rewards and currencies.</summary>
public sealed class RewardConfig
{
    public List<RewardSpriteEntry> Entries { get; init; } = [];
    public required Sprite DefaultSprite { get; init; }

    /// <summary>By the name of a currency pack.</summary>
    public Dictionary<string, Sprite> CurrencyTextures { get; init; } = [];

    // by the least amount that they stand for: textures in the shop, sprites as rewards
    public Dictionary<int, Sprite> CoinsValueTextures { get; init; } = [];
    public Dictionary<int, Sprite> CoinsValueSprites { get; init; } = [];
    public Dictionary<int, Sprite> GemsValueTextures { get; init; } = [];
    public Dictionary<int, Sprite> GemsValueSprites { get; init; } = [];

    public Dictionary<CurrencyType, Sprite> CurrencySprites { get; init; } = [];
    public Dictionary<CurrencyType, Sprite> CurrencyNotAvailableSprites { get; init; } = [];
    public Dictionary<CurrencyType, Sprite> CurrencyStackForOfferSprites { get; init; } = [];

    /// <param name="rewardType">A kind of reward, or the key of a pack.</param>
    public Sprite? GetSprite(string rewardType, bool isHD, int quantity = -1, bool useDefault = true)
    {
        // Coins, gems and the two boosters are settled here if their tables have a picture. With
        // the default quantity of -1, coins reach no step of zero or more and go on to the entries
        // below.
        if (GetSpriteOfAmount(rewardType, quantity) is { } amount) return amount;
        // A matching entry ends the search even when its image is null: the caller then gets null,
        // and neither the pack nor the default is tried.
        if (Entries.Find(entry => entry.RewardType.Equals(rewardType, StringComparison.InvariantCultureIgnoreCase)) is { } found) return isHD ? found.HDImage : found.SDImage;
        // The two league unlocks are kept out because the pack lookup answers any unknown key with
        // the default pack, and they would be shown as a pack. Other kinds without an entry do get
        // that pack's picture, provided the default pack has materials.
        if (rewardType is not (RewardKinds.LeagueUnlock or RewardKinds.LeagueTierUnlock) && TryGetPacksMaterials(rewardType, out var pack)) return pack.RewardSprite;
        return useDefault ? DefaultSprite : null;
    }

    public Sprite GetSprite(CurrencyType currencyType) => CurrencySprites.GetValueOrDefault(currencyType, DefaultSprite);

    public Sprite GetNotAvailableSprite(CurrencyType currencyType) => CurrencyNotAvailableSprites.GetValueOrDefault(currencyType, DefaultSprite);

    public Sprite? GetCurrencyStackOfferSprite(CurrencyType currencyType) => CurrencyStackForOfferSprites.GetValueOrDefault(currencyType);

    public Sprite? GetCoinsRewardSpriteForQuantity(int quantity) => Reached(CoinsValueSprites, quantity);

    /// <summary>
    /// Raising negative amounts to 0 lets gems without a quantity use a picture filed under 0,
    /// which coins don't do.
    /// </summary>
    public Sprite? GetGemsRewardSpriteForQuantity(int quantity) => Reached(GemsValueSprites, Math.Max(0, quantity));

    public Sprite? GetCardPackStickerSprite(string rewardType) => TryGetPacksMaterials(rewardType, out var pack) ? pack.LeaguePackStickerTexture : null;

    public bool TryGetPacksMaterials(string packKey, [NotNullWhen(true)] out PackOpeningVisualsEntry? entry) =>
        RewardUtils.PacksEditionConfig.TryGetPacksMaterials(packKey, out entry);

    /// <summary>
    /// Compares the kind letter for letter, whereas GetSprite ignores case: a kind in other
    /// capitals can find its picture and still shine white.
    /// </summary>
    public Color GetShineColor(string rewardType) => Entries.Find(entry => entry.RewardType == rewardType)?.ShineColor ?? Colors.White;

    public string? GetClaimSoundEvent(string rewardType) => Entries.Find(entry => entry.RewardType == rewardType)?.ClaimSoundEvent;

    public bool TryGetCurrencyPackSprite(string gemPackName, [NotNullWhen(true)] out Sprite? sprite) => CurrencyTextures.TryGetValue(gemPackName, out sprite);

    /// <summary>All currencies but coins have the pictures of gems.</summary>
    public bool TryGetCurrencyAmountTexture(CurrencyType currencyType, int amount, [NotNullWhen(true)] out Sprite? texture) =>
        (texture = Reached(currencyType == CurrencyType.COINS ? CoinsValueTextures : GemsValueTextures, amount)) != null;

    Sprite? GetSpriteOfAmount(string rewardType, int quantity) => rewardType switch
    {
        RewardKinds.Coins => GetCoinsRewardSpriteForQuantity(quantity),
        RewardKinds.Gems => GetGemsRewardSpriteForQuantity(quantity),
        RewardKinds.StaminaBooster => CurrencySprites.GetValueOrDefault(CurrencyType.StaminaRefill),
        RewardKinds.InjuryBooster => CurrencySprites.GetValueOrDefault(CurrencyType.InjuryHeal),
        _ => null,
    };

    /// <summary>
    /// Takes the highest step that the amount has reached. With steps 1, 100 and 500, an amount of
    /// 250 gives the picture of 100, and 500 gives that of 500. Below the lowest step, or with an
    /// empty table, LastOrDefault yields an empty pair and the result is null. The sorting is
    /// needed because a dictionary promises no order.
    /// </summary>
    static Sprite? Reached(Dictionary<int, Sprite> pictures, int amount) =>
        pictures.Where(picture => picture.Key <= amount).OrderBy(picture => picture.Key).LastOrDefault().Value;
}

/// <param name="RewardType">A kind of reward, or the key of a pack.</param>
public sealed record RewardSpriteEntry(
    string RewardType, string? ClaimSoundEvent, Sprite? HDImage, Sprite? SDImage, [property: JsonConverter(typeof(ColorJsonConverter))] Color ShineColor);
