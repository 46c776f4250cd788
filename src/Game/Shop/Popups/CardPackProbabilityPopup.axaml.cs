using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>The sheet with a pack's odds. It lies hidden in its screen, and covers the stage while it is shown.</summary>
public partial class CardPackProbabilityPopup : UserControl
{
    public CardPackProbabilityPopup()
    {
        InitializeComponent();
        Close.Click += (_, _) => Hide();
    }

    public void Show(CardPackShop pack)
    {
        var key = pack.PackContent.MachineName;
        Popup.Header = PackTexts.Title(key, pack.PackContent.Label);
        Description.Text = PackTexts.Odds(key, PackTexts.OddsOfAnyPack);
        Pack.Source = RewardUtils.PacksEditionConfig.TryGetPackTexture(key, out var texture) ? texture.Image : null;
        Odds.Init(pack.OverallProbabilities);
        IsVisible = true;
    }

    public void Hide() => IsVisible = false;
}
