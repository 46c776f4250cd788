using Avalonia.Media.Imaging;
using Velmora.Art;

namespace Velmora.Game.UI;

/// <summary>The picture of a currency or booster: <c>Icon="{ui:Currency Coins}"</c>.</summary>
public sealed class CurrencyExtension(Currency currency)
{
    public Bitmap ProvideValue() => Pictures.Of(currency);
}
