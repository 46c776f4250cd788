/*
 * Routes presses on the club, the profile, the settings button and the counters to views, game
 * states and the shop. WirePresses attaches the handlers; those of the club, profile and counters
 * test the bar's layout and the game state at the press, not at the wiring, so they can stay
 * attached while both change.
 */
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Shop;
using Velmora.Game.Social;

namespace Velmora.Game.UI;

/// <summary>Where the club and the counters lead.</summary>
public partial class TopBarView
{
    [Inject] readonly IViewService _views = null!;

    /// <summary>Nothing leads out of a match, also when the inspector shows the wallet at half time.</summary>
    bool AllowButtonClick => _bars.TopBarState.Value is not (BarsState.PreMatch or BarsState.PostMatch)
        && _states.CurrentStateRp.CurrentValue is not (EGameState.FirstHalf or EGameState.HalfTime or EGameState.SecondHalf);

    bool CanOpenClub => AllowButtonClick && _bars.TopBarState.Value != BarsState.ClubProgression;

    void WirePresses()
    {
        ClubProgression.Click += (_, _) => OpenClubProgression();
        Profile.Click += (_, _) => OpenProfile();
        OpenSettings.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(EGameState.Settings));
        foreach (var counter in Counters) counter.Click += (_, _) => Detached.Run(() => OpenShop(counter));
    }

    void OpenProfile()
    {
        if (CanOpenClub) Detached.Run(() => _views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(_player.GetUserDetails()!.CoreId, CanEditProfile: true)));
    }

    void OpenClubProgression()
    {
        if (!CanOpenClub) return;
        // Set before ShowClub, so that any reading of the flag there finds the screen already
        // seen.
        _clubProgression.HasSeenClubProgressionView = true;
        ShowClub();
        _bus.Publish(new ClubProgressionViewOpenedAnalyticEvent("Top Crest"));
        Detached.Run(() => _states.SetStateAsync(EGameState.ClubProgression));
    }

    async Task OpenShop(CurrencyCounter counter)
    {
        if (_bars.TopBarState.Value == BarsState.ShopPurchasePopup || !AllowButtonClick) return;
        // Inside the shop there is no state to change, so only the section selling this currency
        // is asked for.
        if (_bars.TopBarState.Value == BarsState.Shop)
        {
            _bus.Publish(new SetSelectTabEvent(ShopSection.Selling(counter.Currency)));
            return;
        }
        var state = _states.CurrentStateRp.CurrentValue;
        // Writing Value also ends every loan on the wallet's content, so no popup that borrowed it
        // can bring its own content back.
        if (counter.Currency is CurrencyType.StaminaRefill or CurrencyType.InjuryHeal) _bars.TopBarWalletContentState.Value = default;
        // Told before the animation, so the press counts even if the shop is not opened after it.
        _bus.Publish(new TopBarCurrencyClickedEvent());
        await counter.Land();
        // he may have gone elsewhere meanwhile
        if (state == _states.CurrentStateRp.CurrentValue) _shop.OpenShop(counter.Currency);
    }
}
