/*
 * Fills the shared ware tile for a card pack. SetData has to come first: it hides the timer, the
 * odds key and the best-odds mark and rewrites the Holds text, so whatever the other methods had
 * set before it is lost. They then switch on what the screen wants for this pack.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

public sealed class CardPackButton : WareButton
{
    const double PackHeight = 340;

    Action? _showOdds;

    public CardPackButton()
    {
        Pictures.Height = PackHeight;
        // Attached once and reading the field at the press, so a tile that is filled again doesn't
        // gather handlers.
        Odds.Click += (_, _) => _showOdds?.Invoke();
    }

    public void SetData(CardPackShop offer, int index, Action<int> touchCallback, bool doIntro, bool canPurchase)
    {
        var key = offer.PackContent.MachineName;
        Init(index, touchCallback, doIntro);
        SetPrice(Cost, offer.Currency, offer.Price);
        Title.Text = PackTexts.Title(key, offer.PackContent.Label);
        Holds.Text = PackTexts.Holds(offer);
        Picture.Source = RewardUtils.PacksEditionConfig.TryGetPackTileTexture(key, out var texture) ? texture.Image : null;
        Sticker.Source = RewardUtils.GetRewardCardPackStickerSprite(key);
        BestOdds.IsVisible = ExpirationTimer.IsVisible = Odds.IsVisible = false;
        // A pack that can't be bought looks just like one that was bought.
        SetPurchased(!canPurchase);
    }

    public void SetPurchased(bool isPurchased = true) => (IsEnabled, Cost.IsVisible, PurchasedVisual.IsVisible) = (!isPurchased, !isPurchased, isPurchased);

    public void SetExpiration(DateTime? endTime, Action<CardPackButton> onTimerFinished)
    {
        // The callback hands over this tile, so one handler can serve several.
        ExpirationTimer.Init(endTime, () => onTimerFinished(this));
        ExpirationTimer.IsVisible = endTime != null;
    }

    /// <summary>Gives the tile a key for the pack's odds.</summary>
    public void OfferOdds(Action showOdds) => (_showOdds, Odds.IsVisible) = (showOdds, true);

    public void ShowBestOdds(bool show) => BestOdds.IsVisible = show;

    /// <summary>In the place of what the pack holds.</summary>
    public void ShowDailyLimit(int bought, int limit) => Holds.Text = Terms.Get("MarketMenu/DailyLimit", ("0", Math.Max(0, limit - bought)), ("1", limit));
}
