using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>One reward with its picture, amount and name: a tile (also <c>large</c>), or with the class <c>hero</c> or <c>line</c> a large picture or a row.</summary>
public partial class RewardPreviewElement : UserControl
{
    public RewardPreviewElement() => InitializeComponent();

    /// <summary>A line leaves the amount out where it would say nothing.</summary>
    public bool ShowAmount { get; init; } = true;

    /// <summary>Stands under the amount and name of a line.</summary>
    public string? DescriptionTerm { get; init; }

    /// <param name="category">A kind of reward, or the key of a pack.</param>
    public void Init(string category, int amount, RewardsService rewards, string? cardPackName = null)
    {
        if (category == RewardKinds.CardPack && !string.IsNullOrEmpty(cardPackName)) category = cardPackName;
        var preview = rewards.GetRewardPreview(category, amount, inHighDefinition: true);
        Picture.Source = preview.Sprite?.Image;
        Sticker.Source = preview.CardPackSticker?.Image;
        Sticker.IsVisible = preview.CardPackSticker != null;
        var isPack = category == RewardKinds.CardPack || RewardUtils.PacksEditionConfig.PackDataKeyExist(category);
        Shine.Fill = CardLook.Shine(rewards.GetShineColor(isPack ? RewardKinds.CardPack : category));
        if (Classes.Contains("line"))
        {
            var gain = $"+{DataUtil.ToAmountText(amount)}";
            Value.Text = !ShowAmount ? preview.RewardType : Terms.Spoken.BendsCountedNouns ? $"{preview.RewardType} {gain}" : $"{gain} {preview.RewardType}";
            Type.Text = DescriptionTerm == null ? null : Terms.Get(DescriptionTerm);
            return;
        }
        // a pack without a name of its own has no amount in its preview, but it has its cards
        Value.Text = $"+ {DataUtil.ToAmountText(Math.Max(preview.Amount, amount))}";
        Type.Text = preview.RewardType;
        CountsCards.IsVisible = isPack;
    }
}
