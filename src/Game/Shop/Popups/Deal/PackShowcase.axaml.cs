using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>A pack in the light, and beside it cards that can be in it, in turns.</summary>
public partial class PackShowcase : UserControl
{
    public PackShowcase() => InitializeComponent();

    public void Show(string packKey, List<UserFootballer> samples)
    {
        Pack.Source = RewardUtils.PacksEditionConfig.TryGetPackTexture(packKey, out var texture) ? texture.Image : null;
        Sticker.Source = RewardUtils.GetRewardCardPackStickerSprite(packKey);
        Carousel.IsVisible = samples.Count >= 3;
        if (Carousel.IsVisible) Carousel.Init(samples);
    }

    public void Clear() => Carousel.Dispose();
}
