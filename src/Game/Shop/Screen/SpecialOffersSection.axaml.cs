/*
 * Fills two panels of the shop from what ShopService holds: Packs with card packs and Offers with
 * special offers, both limited to what is still open by server time. Build sets up the packs at
 * once, but the offers wait for their templates, so a later Build can overtake an earlier one. A
 * touch on a button marks the ware as seen and publishes a popup event, which carries Bought as
 * its success callback.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>What is sold only for a while: packs in the light, and below them the offers.</summary>
public partial class SpecialOffersSection : UserControl
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SpecialOfferConfig _config = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Bus _bus = null!;

    int _builds;

    public SpecialOffersSection() => InitializeComponent();

    public event Action? Bought;

    public bool HasWares => OpenPacks.Any() || OpenOffers.Any();

    public IReadOnlyList<SpecialCardOfferButton> SpecialCardOfferButtons => [.. Packs.Children.Cast<SpecialCardOfferButton>()];

    /// <summary>The tutorial shows its own pack alone.</summary>
    IEnumerable<CardPackShop> OpenPacks => _shop.SpecialOffersPackShop
        .Where(pack => IsOpen(pack.EndTime) && (_player.GetFtueCompletionStatus() || pack.PackContent.MachineName == ShopService.TutorialPack));

    IEnumerable<SpecialOffer> OpenOffers => _shop.SpecialOffers.Where(offer => !offer.Purchased && IsOpen(offer.EndTime));

    /// <summary>Ends when the offers' buttons have loaded.</summary>
    public async Task Build(bool doIntro, CancellationToken token)
    {
        var build = ++_builds;
        _instantiator.SyncButtons(Packs, [.. OpenPacks], (SpecialCardOfferButton button, CardPackShop pack, int index) =>
        {
            button.SetData(pack, index, _ => OnTouchSpecialCardOffer(pack), shown => _bus.Publish(new ShopOpenCardPackProbabilityPopupEvent(shown)), doIntro);
            button.StartTimer(button.Disappear);
        });

        // Copied once, because OpenOffers is evaluated anew at each read: the templates are paired
        // with these offers by position after the wait.
        List<SpecialOffer> offers = [.. OpenOffers];
        var templates = await Task.WhenAll(offers.Select(offer => _shop.LoadSpecialOfferButton(offer, token)));
        // A newer Build has raised the counter during the wait, and this older list must not
        // overwrite its tiles.
        if (build != _builds || token.IsCancellationRequested) return;
        // An offer without a template drops out and the rest close up: with templates A, none, C
        // the third offer gets index 1.
        var tiles = offers.Zip(templates).Where(tile => tile.Second != null).ToList();
        while (Offers.Children.Count > tiles.Count) Offers.Children[^1].Destroy();
        foreach (var (index, (offer, template)) in tiles.Index()) Fill(TileAt(index, template!), offer, index, doIntro);
        (Offers.IsVisible, Offers.Columns) = (Offers.Children.Count > 0, Math.Clamp(Offers.Children.Count, 1, 2));
    }

    /// <summary>One that stands is used again: the keys stay on it.</summary>
    SpecialOfferButton TileAt(int index, Template template)
    {
        var old = Offers.Children.ElementAtOrDefault(index);
        // False where no tile stands at the index, so the cast only meets a tile that was made
        // from this very template.
        if (template.Equals(old?.Tag)) return (SpecialOfferButton)old!;
        old?.Destroy();
        var tile = (SpecialOfferButton)_instantiator.Instantiate(template);
        tile.Tag = template;
        Offers.Children.Insert(index, tile);
        return tile;
    }

    void Fill(SpecialOfferButton button, SpecialOffer offer, int index, bool doIntro)
    {
        button.SetData(_config, offer, index, _ => OnTouchSpecialOffer(offer), doIntro);
        button.StartTimer(button.Disappear);
    }

    /// <summary>
    /// A missing end compares as false, so such a ware stays open; one that ends exactly now is
    /// closed.
    /// </summary>
    bool IsOpen(DateTime? endTime) => !(endTime <= _time.GetServerTime());

    void OnTouchSpecialOffer(SpecialOffer offer)
    {
        MarkSeen(offer.ID, offer.EndTime);
        _bus.Publish(new ShopOpenSpecialOfferPopupEvent(offer, Bought));
    }

    void OnTouchSpecialCardOffer(CardPackShop pack)
    {
        MarkSeen(pack.PackContent.Id, pack.EndTime);
        _bus.Publish(new ShopOpenSpecialOfferCardPopupEvent(pack, Bought));
    }

    void MarkSeen(string id, DateTime? endTime)
    {
        // A marker still running is left as it is. Without an end time the service lets it run for
        // 12 hours, so a touch in hour 5 doesn't prolong it, and one in hour 13 sets a new one.
        if (!_shop.AlreadySawOffer(id)) _shop.AddOrUpdateSpecialOfferSeen(new(id, endTime));
    }
}
