using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>The currencies that an offer holds beside its cards, in its order.</summary>
public sealed class OfferCurrencies : StackPanel
{
    /// <summary>No offer's place is wider.</summary>
    const int Most = 2;

    /// <summary>How many cards, how good they are, and whose: a line for each.</summary>
    public static string DescribeCards(SpecialOffer offer) => string.Join('\n', offer.PackContent
        .Where(content => content.ContentType == SpecialOffer.ContentOffer.CardType)
        .Select(cards => PackTexts.Holds(cards.Amount, cards.Description))
        .Append(PackTexts.Limits(offer.NameID)).OfType<string>());

    public void Show(SpecialOffer? offer, double iconSize, Func<CurrencyType, IImage?> pictureOf)
    {
        Children.Clear();
        foreach (var content in (offer?.PackContent ?? []).Where(content => content.ContentType == SpecialOffer.ContentOffer.CurrencyType).Take(Most))
        {
            var icon = pictureOf(DataUtil.CurrencyFilterToCurrencyType(content.Currency));
            // without the sign it reads like another price
            Children.Add(new Amount { Icon = icon, IconSize = iconSize, Text = $"+{DataUtil.ToAmountText(content.Amount)}" });
        }
        IsVisible = Children.Count > 0;
    }
}
