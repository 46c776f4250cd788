/*
 * Shows one streak day in one of three ways. Init looks for a card pack among the day's rewards:
 * without one it fills the currency slots, with one it shows either the special card or the pack's
 * picture and title. The static check for the special pack goes by reward name alone.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Daily;

/// <summary>What a day of the streak brings: its first two currencies, a pack, or the streak's own card.</summary>
public partial class DailyRewardsRewardContainer : UserControl
{
    public const string SPECIAL_PACK_INTERNAL_NAME = "streak_special";

    public DailyRewardsRewardContainer() => InitializeComponent();

    public static bool HasSpecialPack(StreakConfig day) => day.Rewards.Exists(reward => reward.RewardValue.Name == SPECIAL_PACK_INTERNAL_NAME);

    public void Init(StreakConfig day)
    {
        // The first CardPack reward decides; later packs are not shown.
        var pack = day.Rewards.Find(reward => reward.RewardKind == RewardKinds.CardPack)?.RewardValue.Name;
        (Currencies.IsVisible, Card.IsVisible) = (pack == null, HasSpecialPack(day));
        Pack.IsVisible = pack != null && !Card.IsVisible;
        if (pack == null) SetupCurrencies(day.Rewards);
        else if (Card.IsVisible) CardImage.Source = RewardUtils.GetRewardSprite(SPECIAL_PACK_INTERNAL_NAME, isHD: true);
        else SetupCardPack(pack);
    }

    public Point? GetCurrencyPosition() => FirstCurrency.MiddleOnStage();

    void SetupCardPack(string pack)
    {
        PackImage.Source = RewardUtils.GetRewardSprite(pack, isHD: true);
        PackName.SetTerm(RewardUtils.PacksEditionConfig.GetPackTitleLocTerm(pack));
    }

    void SetupCurrencies(List<RewardEntry> rewards)
    {
        // The slots come from the markup, each with its text as child 0 and its image as child 1.
        // With one reward the second slot is hidden, and the loop moves on before rewards[i] could
        // run past the end.
        foreach (var (i, slot) in Currencies.Children.Cast<Panel>().Index())
        {
            slot.IsVisible = i < rewards.Count;
            if (!slot.IsVisible) continue;
            var (kind, amount) = (rewards[i].RewardKind, rewards[i].RewardValue.Value);
            ((TextBlock)slot.Children[0]).Text = $"{amount}";
            ((Image)slot.Children[1]).Source = RewardUtils.GetRewardSpriteForQuantity(kind, isHD: true, amount);
        }
    }
}
