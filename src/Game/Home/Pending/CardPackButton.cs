/*
 * Builds a plain shop button for a card pack, with a countdown laid over its lines. The owner
 * calls SetData once to fill in picture, title and price and to attach the press, and
 * SetExpiration to start the countdown if the pack has an end.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The shop's page has no tiles yet: a pack's picture, name and price.</summary>
public sealed class CardPackButton : Button
{
    readonly TimerPanel _timer = new() { Classes = { "countdown" }, IsVisible = false, VerticalAlignment = Avalonia.Layout.VerticalAlignment.Top };
    readonly StackPanel _lines = new() { Width = 340 };

    public CardPackButton() => Content = new Panel { Children = { _lines, _timer } };

    /// <summary>
    /// Styles are looked up by this type, so the button takes the look of an ordinary Button
    /// instead of needing a theme of its own.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    /// <summary>
    /// Lines and click handler are added, not replaced. A second call on the same button would
    /// stack the contents twice and report each press twice.
    /// </summary>
    public void SetData(CardPackShop offer, int index, Action<int> touchCallback, bool doIntro, bool canPurchase)
    {
        _lines.Children.Add(new Image { Source = RewardUtils.GetRewardSprite(offer.PackContent.MachineName, isHD: true), Height = 400 });
        _lines.Children.Add(new Viewbox { Classes = { "fit" }, Child = new TextBlock { Text = PackTexts.Title(offer.PackContent.MachineName) } });
        _lines.Children.Add(new Viewbox { Classes = { "fit" }, Child = new Amount { Icon = RewardUtils.GetCurrencySprite(offer.Currency), Text = $"{offer.Price}" } });
        IsEnabled = canPurchase;
        Click += (_, _) => touchCallback(index);
    }

    public void SetExpiration(DateTime? endTime, Action<CardPackButton> onFinished)
    {
        // Without an end time the timer keeps its initial hidden state and onFinished is never
        // called.
        if (endTime != null) _timer.Init(endTime, () => onFinished(this));
    }
}
