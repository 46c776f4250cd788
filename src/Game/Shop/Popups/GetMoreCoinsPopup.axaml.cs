/*
 * Shows a shortage of one currency and hands the player's answer to the opener through two
 * callbacks. The constructor wires both buttons once, and OnInitializeAsync stores the info they
 * read and fills in title, button text and picture for that currency. The view does not hide
 * itself: closing is left to the callbacks.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Both callbacks close the popup.</summary>
public sealed record GetMoreCoinsPopupInfo(CurrencyType CurrencyType, Action<CurrencyType> GetMoreCallback, Action CloseCallback);

/// <summary>Says that a currency is short, with one button that leads to the shop.</summary>
public partial class GetMoreCoinsPopup : VelmoraBaseView<GetMoreCoinsPopupInfo>
{
    GetMoreCoinsPopupInfo _info = null!;

    public GetMoreCoinsPopup()
    {
        InitializeComponent();
        // The handlers read _info when pressed, not when wired, so they answer for the latest
        // initialisation.
        GetMore.Click += (_, _) => _info.GetMoreCallback(_info.CurrencyType);
        Close.Click += (_, _) => _info.CloseCallback();
    }

    protected override Task OnInitializeAsync(GetMoreCoinsPopupInfo info, CancellationToken token)
    {
        _info = info;
        var (title, button) = info.CurrencyType switch
        {
            CurrencyType.GEMS => ("MarketMenu/NoEnoughGems", "MarketMenu/GetMoreGemsButton"),
            CurrencyType.TALENT_TOKENS => ("MarketMenu/NoEnoughTalentTokens", "MarketMenu/GetMoreTalentToken"),
            CurrencyType.COINS => ("MarketMenu/NoEnoughCoins", "MarketMenu/GetMoreCoinsButton"),
            _ => ("MarketMenu/NoEnoughOther", "MarketMenu/GetMore/ToShop"),
        };
        (Popup.Header, GetMore.Content) = (Terms.Get(title), Terms.Get(button));
        // The picture of a stack comes first; the plain currency sprite steps in when that gives
        // null.
        Resource.Source = RewardUtils.GetCurrencyStackOfferSprite(info.CurrencyType) ?? RewardUtils.GetCurrencySprite(info.CurrencyType);
        return Task.CompletedTask;
    }
}
