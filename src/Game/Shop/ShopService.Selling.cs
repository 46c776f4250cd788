using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>The player's spare cards, which come page by page.</summary>
public sealed partial class ShopService
{
    const string LastPageRead = "DONE";

    /// <summary>The pages fetched so far.</summary>
    public IReadOnlyList<CardShop> SellingCards => _data.SellingCards;

    public bool IsSellCardListEndReached => _data.Cursor == LastPageRead;

    /// <summary>No page has come yet: what he could sell isn't known.</summary>
    public bool AwaitsSellCards => _data.Cursor == null;

    /// <summary>Begins again with the first page.</summary>
    public async Task UpdateSellingCards()
    {
        if (await FetchSellingCard(getNext: false) is not { } cards) return;
        Refill(_data.SellingCards, cards);
        _bus.Publish(new ShopSellCardsUpdatedEvent());
    }

    /// <summary>Adds the next page, and answers with it. None when it didn't come.</summary>
    public async Task<List<CardShop>?> FetchMoreSellCard()
    {
        var cards = await FetchSellingCard(getNext: true);
        _data.SellingCards.AddRange(cards ?? []);
        return cards;
    }

    /// <summary>The first cards: fewer when the player has no more, or when a page doesn't come.</summary>
    /// <param name="max">-1 for all that are held, without asking for more.</param>
    public async Task<List<CardShop>> GetSellingCard(int max)
    {
        while (_data.SellingCards.Count < max && !IsSellCardListEndReached)
            if (await FetchMoreSellCard() == null) break;
        return max == -1 ? [.. _data.SellingCards] : [.. _data.SellingCards.Take(max)];
    }

    /// <summary>One page, without the cards that are in use. None when it didn't come.</summary>
    public async Task<List<CardShop>?> FetchSellingCard(bool getNext)
    {
        if (getNext && IsSellCardListEndReached) return [];
        var (cursor, session) = (getNext ? _data.Cursor : null, _queries.Session);
        if (await _queries.Send(new GetShopPlayerSellCardQuery(cursor)) is not { Data: { } page, Errors: [] })
        {
            EngineLog.Warning("fetching selling card failed");
            return null;
        }
        if (session != _queries.Session) return null;
        // another caller has read on or begun anew meanwhile: this page would come twice, or leave a gap
        if (getNext && cursor != _data.Cursor) return [];
        _data.Cursor = page.Next ?? LastPageRead;
        return [.. (page.ShopSellingCard ?? []).Where(entry => !entry.Locked).Select(entry => new CardShop
        {
            ID = entry.Id,
            Price = entry.Card.Price,
            UserFootballer = ParsePlatformCardDataIntoFootballerData(entry, page.ShopCollectionData),
        })];
    }

    public UserFootballer ParsePlatformCardDataIntoFootballerData(ShopSellingCard entry, ShopCollectionData? collections)
    {
        var footballer = CardsUtils.ParseSingleCardDataIntoFootballerData(entry.Card);
        var (card, sold, stats) = (footballer.CardData, entry.Card, entry.Card.ProRataStats);
        if (sold is { FirstName: "", LastName: "" }) card.Player.SetPlayerNameFromSingleValue(sold.Name);
        card.BoostStats = new()
        {
            OverallRating = sold.BoostedRating - stats.OverallRating ?? 0,
            Attack = sold.BoostedAttack - stats.Attack ?? 0,
            Defense = sold.BoostedDefense - stats.Defense ?? 0,
            Pressing = sold.BoostedPressing - stats.Pressing ?? 0,
            Possession = sold.BoostedPossession - stats.Possession ?? 0,
        };
        // a card's numbers are drawn with its boosts in them
        card.Stats = new()
        {
            OverallRating = card.OverallRating = sold.BoostedRating ?? stats.OverallRating,
            Attack = sold.BoostedAttack ?? stats.Attack,
            Defense = sold.BoostedDefense ?? stats.Defense,
            Pressing = sold.BoostedPressing ?? stats.Pressing,
            Possession = sold.BoostedPossession ?? stats.Possession,
        };
        card.ApplicableCollectionSetIds = collections?.SetsOf(sold.Id, entry.Id) ?? [];
        if (_player.GetFootballerByCardId(entry.Id) is { } owned) card.SkillStats = owned.CardData.SkillStats;
        return footballer;
    }
}
