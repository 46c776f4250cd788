using System.Diagnostics.CodeAnalysis;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>Finds things among what is for sale, and knows which offers the player has seen.</summary>
public sealed partial class ShopService
{
    /// <summary>In the preference store: the list of <see cref="SpecialOffersSeen"/>.</summary>
    public const string SpecialOffersSeenKey = "SpecialOffersSeen";

    static readonly TimeSpan SeenWithoutEnd = TimeSpan.FromHours(12);

    /// <param name="EndTime">Until then the offer counts as seen.</param>
    public sealed record SpecialOffersSeenData(string ID, DateTime? EndTime);

    public IReadOnlyList<SpecialOffersSeenData> SpecialOffersSeen => _data.Seen;

    /// <summary>Home can show offers that are known from an earlier load.</summary>
    public bool HasSpecialOffers => _data.SpecialOffers.Count > 0;

    public bool HasWorldStagePackOffers => _data.CardPacks.ContainsKey(CurrencyType.WORLD_STAGE_CURRENCY);

    IEnumerable<CardPackShop> Packs => _data.CardPacks.Values.SelectMany(packs => packs).Concat(_data.SpecialPacks);

    IEnumerable<CardPackShop> LeaguePacks => LeaguePackOffers?.PacksList.Select(offer => offer.Pack) ?? [];

    IEnumerable<SpecialOffer> AllOffers => _data.SpecialOffers.Concat(LatestPickOneBundleResponse?.Event?.Teams.Select(team => team.SpecialOffer).OfType<SpecialOffer>() ?? []);

    public int GetFreeGemsCount() => _data.FreeGems;

    /// <summary>When the first of the wares ends, or new gems can be had. None before the first load. After a lost answer the shelves may show what is sold.</summary>
    public DateTime? NextEnd => _orders.WasAnswerLost ? Renewal.Overdue
        : !FirstLoadCompleted ? null
        : Packs.Select(pack => pack.EndTime).Concat(_data.SpecialOffers.Select(offer => offer.EndTime)).Append(GetDailyDealsEndingTime()).Append(IsFreeGemsClaimed ? NextFreeCoinStartTime : null).Min();

    public DateTime? GetDailyDealsEndingTime() => _data.DailyDeals.FirstOrDefault()?.EndTime;

    public int GetCurrentDailyDealsLeagueId() => LeaguePackOffers?.LeagueId ?? -1;

    /// <summary>The first special offer that can still be bought.</summary>
    public bool TryGetDailySpecialDeal([NotNullWhen(true)] out SpecialOffer? offer) =>
        (offer = _data.SpecialOffers.Find(special => !special.Purchased && special.IsActive(_time.GetServerTime()))) != null;

    /// <summary>A special offer is sold once, and so is a card of the day.</summary>
    public bool IsSold(string id) => AllOffers.Any(offer => offer.ID == id && offer.Purchased) || DailyDeals.Any(deal => deal.ID == id && deal.Purchased);

    public bool TryGetPackById(string machineName, [NotNullWhen(true)] out CardPackShop? pack) =>
        (pack = Packs.FirstOrDefault(sold => sold.PackContent.MachineName == machineName)) != null;

    /// <summary>By the currency that buys them, the cheapest first.</summary>
    public IReadOnlyDictionary<CurrencyType, List<CardPackShop>> GetCardPacks() => _data.CardPacks;

    public IReadOnlyList<CardPackShop> GetCardPacksCanPurchaseWithCurrency(CurrencyType currency) => _data.CardPacks.GetValueOrDefault(currency) ?? [];

    /// <summary>The biggest pack of a currency.</summary>
    public CurrencyPackShop? GetBestValueOffer(CurrencyType currency) => PacksAbove(currency, 0).MaxBy(pack => pack.Count);

    /// <summary>The smallest pack that holds more than is missing.</summary>
    public CurrencyPackShop? GetClosestOffer(CurrencyType currency, float missingAmount) => PacksAbove(currency, missingAmount).MinBy(pack => pack.Count);

    public BoosterPackShop? GetBoosterPackByType(string type) => _data.BoosterPacks.Find(pack => pack.BoosterType == type);

    public bool AlreadySawOffer(string id) => _data.Seen.Exists(marker => marker.ID == id && marker.EndTime > _time.GetServerTime());

    /// <summary>Also stores the list.</summary>
    public void AddOrUpdateSpecialOfferSeen(SpecialOffersSeenData marker)
    {
        var now = _time.GetServerTime();
        // offers come and go for years, and a marker that has ended tells nothing
        _data.Seen.RemoveAll(known => known.ID == marker.ID || !(known.EndTime > now));
        _data.Seen.Add(marker with { EndTime = marker.EndTime ?? now + SeenWithoutEnd });
        _preferences.Write(SpecialOffersSeenKey, _data.Seen);
    }

    IEnumerable<CurrencyPackShop> PacksAbove(CurrencyType currency, float amount) => _data.CurrencyPacks.Where(pack => pack.CurrencyType == currency && pack.Count > amount);

    List<SpecialOffersSeenData> ReadSeen() => _preferences.ReadList<SpecialOffersSeenData>(SpecialOffersSeenKey);
}
