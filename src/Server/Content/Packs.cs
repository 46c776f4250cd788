namespace Velmora.Server.Content;

/// <param name="Odds">Chances by bands of ratings.</param>
public sealed record PackSlot(int Cards, Dictionary<string, double> Odds);

/// <param name="Sold">When: always, never, tutorial, league, stage, or offer (these take turns, one each day).</param>
/// <param name="Daily">How many a player may buy in a day; none for as many as he likes.</param>
public sealed record Pack(string Key, string Name, string Sold, int? League, int Price, string? Currency, Filter? Of, PackSlot[] Slots, int? Daily = null)
{
    public int Cards => Slots.Sum(slot => slot.Cards);
}

public sealed record BoosterPack(string Key, string Name, int Price, string Currency, int Stamina, int Injury);

public sealed record CurrencyPack(string Key, string Name, int Price, string Currency, int Count);

/// <param name="Odds">For each card of a day, its chances by bands of ratings.</param>
/// <param name="Coins">Prices by rarity.</param>
public sealed record DailyDealRules(Dictionary<string, double>[] Odds, Dictionary<string, int> Coins);

/// <summary>A pack with currencies on top, sold once.</summary>
public sealed record Offer(string Pack, string Rarity, int Price, string Currency, int Coins, int Gems);

/// <param name="Days">How long each runs. Every day the next one begins.</param>
public sealed record OfferRules(int Days, Offer[] Turns);

/// <param name="Asset">The key of its colours and texts in the client.</param>
public sealed record OfferTeam(string Asset, string Name, string Color, Offer Offer);

/// <param name="Every">Days from one start to the next.</param>
/// <param name="FromHours">How old a club must be.</param>
/// <param name="Turns">Pairs of teams.</param>
public sealed record TwoTeamRules(int Every, int Days, int FromHours, OfferTeam[][] Turns);

/// <param name="Sell">What the shop pays for a card, in coins by rarity.</param>
public sealed record PackTable(
    Pack[] Packs, BoosterPack[] Boosters, CurrencyPack[] Coins, CurrencyPack[] StageTokens, DailyDealRules DailyDeal, OfferRules Offers, TwoTeamRules TwoTeams,
    Dictionary<string, int> Sell);
