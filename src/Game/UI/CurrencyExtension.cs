using Avalonia.Media.Imaging;
using Velmora.Art;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>The picture of a currency or booster: <c>Icon="{game:Currency Coins}"</c>.</summary>
public sealed class CurrencyExtension(Currency currency)
{
    public Bitmap ProvideValue() => Pictures.Of(currency);
}
