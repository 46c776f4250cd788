using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.UI;

/// <summary>The button of everything that costs a currency or a booster. One that can't be paid stays pressable: it leads to the way of getting more.</summary>
public partial class CurrencyAmountButtonComponent : Button
{
    public static readonly StyledProperty<string?> TextProperty = AvaloniaProperty.Register<CurrencyAmountButtonComponent, string?>(nameof(Text));

    public CurrencyAmountButtonComponent() => InitializeComponent();

    /// <summary>What the player gets for it.</summary>
    public string? Text { get => GetValue(TextProperty); set => SetValue(TextProperty, value); }

    protected override Type StyleKeyOverride => typeof(Button);

    public void SetCost(CurrencyType currency, int price, bool canPay)
    {
        SetCurrency(currency);
        SetAmount(price, canPay);
    }

    public void SetCurrency(CurrencyType currency) => Price.Icon = RewardUtils.GetCurrencySprite(currency);

    public void SetAmount(int amount, bool hasEnoughCurrency)
    {
        Price.Text = DataUtil.ToAmountText(amount);
        Price.IsVisible = true;
        Classes.Set("short", !hasEnoughCurrency);
    }

    /// <summary>Coins that go with the price, or none.</summary>
    public void SetCoins(int amount) => (Coins.Text, Coins.IsVisible) = (DataUtil.ToAmountText(amount), amount > 0);

    /// <summary>The next press costs nothing.</summary>
    public void SetFree(string text)
    {
        (Text, Price.IsVisible) = (text, false);
        Classes.Remove("short");
    }

    /// <summary>Something stands in the way. The button can still be pressed, to tell what.</summary>
    public void SetGray(bool isGray) => Classes.Set("locked", isGray);

    /// <summary>There is nothing to buy.</summary>
    public void HidePrice()
    {
        Price.IsVisible = false;
        IsEnabled = false;
        Classes.Add("short");
    }
}
