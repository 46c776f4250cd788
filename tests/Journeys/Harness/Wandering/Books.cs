/*
 * Compares what the client believes a player owns with the server's record, by turning both into
 * lines of text of the same form. Currencies, cards with their levels and filled places in the
 * squad become one entry each, so a disagreement shows as an entry that the other side lacks.
 * Entries that the game holds twice and wrong amounts in the top bar are reported besides.
 */
namespace Velmora.Tests;

/// <summary>What the player owns, as the game has it and as the server has it.</summary>
static class Books
{
    /// <summary>
    /// A currency that isn't listed here is compared nowhere, not even in the top bar.
    /// </summary>
    static readonly (CurrencyType Known, string Stored)[] Currencies =
    [
        (CurrencyType.COINS, "COINS"),
        (CurrencyType.GEMS, "GEMS"),
        (CurrencyType.TALENT_TOKENS, "TALENT_TOKENS"),
        (CurrencyType.WORLD_STAGE_CURRENCY, "WORLD_STAGE_CURRENCY"),
        (CurrencyType.StaminaRefill, "STAMINA_REFILL_BOOSTER"),
        (CurrencyType.InjuryHeal, "INJURY_HEAL_BOOSTER"),
    ];

    /// <summary>Empty when they agree.</summary>
    public static List<string> Differences(Journey player)
    {
        List<string> known = [.. OfGame(player.Get<PlayerManager>())], stored = [.. OfServer(player.Stored)];
        // A card at level 3 in the game and 4 on the server gives two differences, one from each
        // side. Except ignores repetition, so doubles need a count of their own.
        return
        [
            .. known.Except(stored).Select(entry => $"only the game has {entry}"),
            .. stored.Except(known).Select(entry => $"only the server has {entry}"),
            .. known.CountBy(entry => entry).Where(entry => entry.Value > 1).Select(entry => $"the game has {entry.Key} twice"),
            .. WrongCounters(player),
        ];
    }

    static IEnumerable<string> OfGame(PlayerManager player) =>
    [
        .. Currencies.Select(currency => $"{player.GetUserUserCurrency(currency.Known)} {currency.Stored}"),
        .. player.UserFootballers.Select(card => Card(card.CardData.UserCardId, card.CardData.Level)),
        .. player.GetPlayerSquad(player.DivisionSquadId)!.Roster.Where(place => place.FootballerId != null).Select(place => Place(place.FootballerId, place.PitchArea)),
    ];

    static IEnumerable<string> OfServer(Server.Players.Player player) =>
    [
        .. Currencies.Select(currency => $"{player.Amount(currency.Stored)} {currency.Stored}"),
        .. player.Cards.Select(card => Card(card.Id, card.Level)),
        .. player.DivisionSquad().Roster.Where(place => place.Card != null).Select(place => Place(place.Card, place.Area)),
    ];

    /// <summary>
    /// Only the digits are compared, so "1,250" agrees with 1250.
    /// </summary>
    static IEnumerable<string> WrongCounters(Journey player) =>
        from counter in player.Seen<CurrencyCounter>()
        from currency in Currencies
        where currency.Known == counter.Currency
        let amount = player.Stored.Amount(currency.Stored)
        let shown = Journey.TextsIn(counter).First()
        // a great amount is shown in short
        where !shown.Any(char.IsLetter) && string.Concat(shown.Where(char.IsDigit)) != $"{amount}"
        select $"the top bar shows {shown} for {amount} {currency.Stored}";

    /// <summary>
    /// Both sides must use this same wording, as entries are compared as plain text.
    /// </summary>
    static string Card(string? id, int level) => $"card {id} at level {level}";

    static string Place(string? card, string area) => $"card {card} in the squad as {area}";
}
