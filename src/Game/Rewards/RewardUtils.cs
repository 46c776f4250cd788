using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Backend;
using static Velmora.Game.Rewards.RewardKinds;

namespace Velmora.Game.Rewards;

/// <summary>How rewards and packs look, for controls that ask before they have their services; and what the popup makes of given rewards.</summary>
public static class RewardUtils
{
    /// <summary>In the popup's order.</summary>
    static readonly string[] AmountKinds = [Coins, Gems, Supporters, EventTokens, TalentTokens, StaminaBooster, InjuryBooster, StageCurrency];

    static readonly Lazy<RewardConfig> Library = Installed<RewardConfig>("RewardSpriteLibrary");
    static readonly Lazy<PacksEditionConfig> Packs = Installed<PacksEditionConfig>("Packs_Edition_Configs");

    public static RewardConfig RewardConfig => Library.Value;

    public static PacksEditionConfig PacksEditionConfig => Packs.Value;

    /// <summary>Reads both in the background, so that no screen has to.</summary>
    public static Task Initialize() => Task.Run(() => (RewardConfig, PacksEditionConfig));

    public static IImage GetCurrencySprite(CurrencyType currencyType) => RewardConfig.GetSprite(currencyType).Image;

    public static IImage GetCurrencyNotAvailableSprite(CurrencyType currencyType) => RewardConfig.GetNotAvailableSprite(currencyType).Image;

    public static IImage? GetCurrencyStackOfferSprite(CurrencyType currencyType) => RewardConfig.GetCurrencyStackOfferSprite(currencyType)?.Image;

    public static IImage? GetRewardSprite(string rewardType, bool isHD, bool useDefault = true) => GetRewardSpriteForQuantity(rewardType, isHD, -1, useDefault);

    public static IImage? GetRewardSpriteForQuantity(string rewardType, bool isHD, int quantity, bool useDefault = true) =>
        RewardConfig.GetSprite(rewardType, isHD, quantity, useDefault)?.Image;

    public static IImage? GetRewardCardPackStickerSprite(string rewardType) => RewardConfig.GetCardPackStickerSprite(rewardType)?.Image;

    public static string? GetRewardClaimSoundEvent(string rewardType) => RewardConfig.GetClaimSoundEvent(rewardType);

    /// <summary>The first amount of each kind, and the first pack.</summary>
    public static RewardData GetRewardData(IReadOnlyList<Bundle> rewards)
    {
        var data = new RewardData();
        foreach (var kind in AmountKinds) data.AddReward(kind, First(kind)?.Value.Value ?? 0);
        if (First(CardPack) is not { Value.Cards: { } cards } pack) return data;
        data.AddReward(CardPack, cards.Count);
        (data.CardPackCards, data.CardPackKey) = (cards, pack.Value.Name ?? pack.Kind);
        return data;

        Bundle? First(string kind) => rewards.FirstOrDefault(reward => reward.Kind == kind);
    }

    /// <summary>What was won on several occasions, for as few popups as can be: the amounts together with the first pack, then each other pack.</summary>
    public static IEnumerable<RewardData> Gather(IReadOnlyList<Bundle> rewards)
    {
        var packs = rewards.Where(reward => reward.Kind == CardPack).ToList();
        var amounts = rewards.Where(reward => reward.Kind != CardPack).GroupBy(reward => reward.Kind)
            .Select(kind => new Bundle { Kind = kind.Key, Value = { Value = kind.Sum(reward => reward.Value.Value) } });
        List<List<Bundle>> popups = [[.. amounts, .. packs.Take(1)], .. packs.Skip(1).Select(pack => new List<Bundle> { pack })];
        return popups.Select(GetRewardData).Where(data => data.List.Count > 0);
    }

    static Lazy<T> Installed<T>(string key) =>
        new(() => JsonConvert.DeserializeObject<T>(File.ReadAllText(Path.Combine(DataFolder.Content, "configs", key + ".json")))!);
}
