/*
 * Works out what each card earns from a match and adds it to the cards at once. Give lists the XP
 * sources, the base first and then one for each highlight, and Earn books them card by card within
 * the limits. The report is then built from the booked amounts, so it shows what was really
 * gained. Calling Give twice for one match would pay twice.
 */
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;

namespace Velmora.Server.Matches;

/// <summary>Shares a match's XP out among the cards that played.</summary>
sealed class MatchXp(World world, CardRules cards, GameServerOptions options)
{
    const int HatTrick = 3, BetterOpponent = 3, ClearWin = 3;

    /// <summary>Substitutes earn too, but the report is about the starters: clients show it on the stored squad.</summary>
    /// <param name="played">The player's cards, each with its share of the match.</param>
    /// <param name="baseXp">For a card that played all of it.</param>
    public XpReport Give(Match match, Dictionary<OwnedCard, double> played, int baseXp)
    {
        var highlights = Highlights(match).ToList();
        // Source 0 is the base and source i + 1 is highlight i; the report below relies on this
        // order.
        int[] sources = [baseXp, .. highlights.Select(name => world.Economy.HighlightXp[name])];
        // ToArray makes Earn run here, exactly once per source. The base comes first, so a limit
        // eats into the highlights: with room for 100, sources of 80 and 50 book 80 and 20.
        var earned = played.ToDictionary(entry => entry.Key, entry => sources.Select(xp => Earn(entry.Key, xp * entry.Value)).ToArray());

        var starters = match.Starters.Select(place => played.Keys.FirstOrDefault(card => card.Id == place.Card.Id)).OfType<OwnedCard>().ToList();
        // Equal merit is decided by the overall rating. Without starters there is no star.
        var star = starters.MaxBy(card => (Merit(match, card.Id), cards.Stats(card).OverallRating));
        int From(int source) => starters.Sum(card => earned[card][source]);
        return new(
            From(0),
            [.. highlights.Select((name, i) => new XpHighlight(name, From(i + 1)))],
            [.. starters.Select(card => new CardXp(card.Id, card.Level, card.Xp, earned[card].Sum(), card == star))]);
    }

    static IEnumerable<string> Highlights(Match match)
    {
        var lead = match.Score.Lead(home: true);
        if (match.Own(MomentKind.Goal).CountBy(card => card).Any(goals => goals.Value >= HatTrick))
            yield return "highlight_hattrick";
        // Looks at the score before each moment: a side that was 0-1 down and won 2-1 has come
        // back.
        if (lead > 0 && match.Moments.Where((_, i) => Score.After(match.Moments.Take(i)).Lead(home: true) < 0).Any())
            yield return "highlight_comeback";
        if (lead > 0 && match.Handicap >= BetterOpponent)
            yield return "highlight_differentlevel";
        if (lead >= ClearWin)
            yield return "highlight_leaguesapart";
    }

    /// <summary>
    /// The first arm that fits decides, so a moment counts once for a card. A goal, an assist and a
    /// yellow card make 7 + 2 - 1 = 8.
    /// </summary>
    static int Merit(Match match, string card) => match.Moments.Sum(moment => moment.Kind switch
    {
        MomentKind.Goal when moment.Card == card => 7,
        MomentKind.Goal when moment.Shot!.Assist == card => 2,
        MomentKind.Goal when moment.Other == card => -1,
        MomentKind.Save when moment.Other == card => 3,
        MomentKind.YellowCard when moment.Card == card => -1,
        MomentKind.RedCard when moment.Card == card => -10,
        _ => 0,
    });

    /// <returns>What the day's limit and the last level left of it.</returns>
    int Earn(OwnedCard card, double xp)
    {
        var today = DateOnly.FromDateTime(options.Clock.GetUtcNow().UtcDateTime);
        // The day changes at midnight UTC, and the count is reset only when the card next earns.
        if (today > card.XpDay)
            (card.XpDay, card.XpOfDay) = (today, 0);
        // Never below 0, so a card already over a limit loses nothing.
        var room = Math.Max(0, Math.Min(world.Upgrades.DailyXp - card.XpOfDay, cards.MaxXp - card.Xp));
        var earned = Math.Min(room, (int)Math.Round(xp * cards.Factor(card, "XP_GAIN")));
        card.Xp += earned;
        card.XpOfDay += earned;
        return earned;
    }
}
