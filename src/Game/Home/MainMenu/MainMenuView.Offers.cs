/*
 * Fills the row of offers on the main menu and keeps it in step with the shop. PickOffers chooses
 * what belongs in the slots and sums it up in a key; BuildSpecialOffer makes the buttons and
 * remembers that key in _shownOffers. FollowShop picks again after shop news, a purchase or the
 * end of a button's timer, and rebuilds only if the key differs. Since builds wait on the shop and
 * on templates, they can overlap, and _builds tells which is the latest.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>Two slots for the shop's offers: special ones first, packs in what is left.</summary>
public partial class MainMenuView
{
    const int Slots = 2;

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly SpecialOfferConfig _specialOffersConfig = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    /// <summary>
    /// Number of the latest build. A build whose own number is lower has been overtaken.
    /// </summary>
    int _builds;

    /// <summary>Tells the offers in the slots from any others.</summary>
    string? _shownOffers;

    /// <summary>Of builds that overlap, the last one fills the row.</summary>
    async Task BuildSpecialOffer()
    {
        var (build, closing) = (++_builds, CloseCancellationToken);
        // Only the offer buttons go. EmptyOffer has to stay in the row, because Place looks up its
        // index.
        foreach (var old in Offers.Children.OfType<ShopBaseButton>().ToList()) old.Destroy();
        if (_shop.IsUpdating) await _frames.Until(() => !_shop.IsUpdating, closing);

        (var specials, var packs, _shownOffers) = PickOffers();
        // WhenAll keeps the order of its tasks, so templates[i] belongs to specials[i] whichever
        // loads first.
        var templates = await Task.WhenAll(specials.Select(offer => _shop.LoadSpecialOfferButton(offer, closing, fromMainMenu: true)));
        // Checked after the last wait and before the first button is added. From here on nothing
        // is awaited, so no other build can slip in between and double the buttons.
        if (build != _builds || closing.IsCancellationRequested) return;

        var filled = specials.Count + packs.Count;
        (OffersRow.IsVisible, EmptyOffer.IsVisible, FullOffersEffect.IsVisible) = (filled > 0, filled < Slots, filled == Slots);
        for (var i = 0; i < specials.Count; i++)
            if (templates[i] is { } template) AddSpecialOffer((SpecialOfferButton)_instantiator.Instantiate(template), specials[i], i);
        for (var i = 0; i < packs.Count; i++) AddPackOffer(_instantiator.Instantiate<SpecialCardOfferButton>(), packs[i], i);
    }

    (List<SpecialOffer> Specials, List<CardPackShop> Packs, string Key) PickOffers()
    {
        var now = _time.GetServerTime();
        var specials = _shop.SpecialOffers.Where(offer => !offer.Purchased && offer.EndTime > now).Take(Slots).ToList();
        // A pack without an end time stays, since comparing null gives false and the negation lets
        // it through. Packs get only what specials leave: one special leaves room for one pack,
        // two leave none.
        var packs = _shop.SpecialOffersPackShop.Where(pack => pack.PackContent.MachineName != ShopService.TutorialPack && !(pack.EndTime <= now)).Take(Slots - specials.Count).ToList();
        // The end time is part of a pack's key, so the same pack with a new end counts as a change
        // and gets a button with a fresh timer.
        return (specials, packs, string.Join(' ', specials.Select(offer => offer.ID).Concat(packs.Select(pack => $"{pack.PackContent.Id} {pack.EndTime}"))));
    }

    /// <summary>Others ask the shop too, as after a purchase whose answer was lost.</summary>
    void FollowShop()
    {
        // An unchanged key leaves the row alone, so shop news that doesn't touch the slots neither
        // rebuilds the buttons nor repeats their intro.
        if (PickOffers().Key != _shownOffers) Detached.Run(BuildSpecialOffer);
    }

    void AddSpecialOffer(SpecialOfferButton button, SpecialOffer offer, int index)
    {
        Place(button);
        button.SetData(_specialOffersConfig, offer, index, _ => _bus.Publish(new ShopOpenSpecialOfferPopupEvent(offer, OnOfferBought)), doIntro: true);
        button.StartTimer(FollowShop);
    }

    void AddPackOffer(SpecialCardOfferButton button, CardPackShop pack, int index)
    {
        Place(button);
        button.SetData(pack, index, _ => _bus.Publish(new ShopOpenSpecialOfferCardPopupEvent(pack)), shown => _bus.Publish(new ShopOpenCardPackProbabilityPopupEvent(shown)), doIntro: false);
        button.StartTimer(FollowShop);
    }

    void Place(ShopBaseButton button)
    {
        button.Classes.Add("smaller");
        // Inserting before EmptyOffer keeps the offers in the order they were added and the
        // placeholder behind them.
        Offers.Children.Insert(Offers.Children.IndexOf(EmptyOffer), button);
    }

    /// <summary>It goes at once; what else has changed is shown when the shop has answered.</summary>
    void OnOfferBought()
    {
        FollowShop();
        Detached.Run(() => _shop.GetLatest(forceUpdate: true));
    }
}
