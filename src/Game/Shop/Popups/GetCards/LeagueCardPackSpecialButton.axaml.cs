/*
 * Fills a button with a league's tier icon and name, and with the picture of a pack from the
 * tier's season rewards.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Leagues;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Leads to a league whose seasons give packs, and shows the first of them.</summary>
public partial class LeagueCardPackSpecialButton : Button
{
    public LeagueCardPackSpecialButton() => InitializeComponent();

    /// <summary>
    /// Avalonia picks a control's theme by this type, so the subclass keeps the look of a plain
    /// Button.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    public void SetData(LeagueConfig league, LeagueTierConfig tier)
    {
        Detached.Run(() => TierIcon.InitAsync(tier.TierNumber, league.CountryCode));
        Title.SetTerm(league.FullNameLocalizationTerm);
        var packs = RewardUtils.PacksEditionConfig;
        // Takes the first card pack whose id is in the pack config, so the lookup below gets a
        // known key. If there is none, both pictures are cleared.
        var reward = tier.SeasonRewards.Find(step => step.RewardKind == ELeagueRewardType.CARD_PACK && packs.PackDataKeyExist(step.CardPackId));
        var visuals = reward == null ? null : packs.GetPackData(reward.CardPackId).PackOpeningMaterials;
        (Pack.Source, Sticker.Source) = (visuals?.Texture.Image, visuals?.LeaguePackStickerTexture?.Image);
    }
}
