/*
 * Tests a table of swaps against the world and yields each breach as a sentence. Run looks at ids
 * and weeks across the table, then passes each swap to Faults, which asks whether its cards can be
 * found and whether its rewards are worth a fitting sum. Both are iterators, so nothing is tested
 * until a caller enumerates, and one swap can yield several faults.
 */
using Velmora.Server.Content;

namespace Velmora.WorldTool;

/// <summary>Every swap can be made, pays a little more than selling its cards, and has an end.</summary>
public static class SwapCheck
{
    const double MostGain = 1.5;
    const int MostRepeats = 3, LeastChoice = 10;

    public static IEnumerable<string> Run(World w, SwapTable table)
    {
        var ids = table.Swaps.Select(swap => swap.Id).ToList();
        if (ids.Distinct().Count() != ids.Count || ids.Exists(id => id is < 1 or > 99))
            yield return "Swaps: each has an id of its own from 1 to 99.";
        // Set equality works both ways: an unknown id in a week fails, and so does a swap without
        // a week. A swap may stand in several weeks.
        if (table.Weeks.Length == 0 || table.Weeks.Any(week => week.Length == 0) || !table.Weeks.SelectMany(week => week).ToHashSet().SetEquals(ids))
            yield return "Swaps: no week is empty or names an unknown swap, and every swap has a week.";
        foreach (var fault in table.Swaps.SelectMany(swap => Faults(w, swap).Select(fault => $"The swap {swap.Key} {fault}")))
            yield return fault;
    }

    static IEnumerable<string> Faults(World w, Swap swap)
    {
        if (swap.Difficulty is not ("Easy" or "Medium" or "Hard") || swap.Gives.Length == 0)
            yield return "needs a difficulty and a reward.";
        if (swap.Repeats is < 1 or > MostRepeats)
            yield return $"can be made 1 to {MostRepeats} times a week.";
        if (swap.Asks.Any(ask => ask.Cards < 1 || w.Footballers.Count(f => Fits(w, f, ask)) < LeastChoice) || !CanBeFilled(w, swap))
            yield return "can hardly be filled.";
        // Cheapest prices place by place: with six cards, two asked at 80 and five at 70, the
        // floors are 80, 80, 70, 70, 70 and 0. If those cards sell for 200, a reward must be worth
        // more than 200 and at most 300.
        foreach (var reward in swap.Gives)
            if (Worth(w, reward) is not { } worth)
                yield return $"gives neither a known pack nor a known footballer: {reward.Value}.";
            else if (worth <= Cheapest(w, swap) || worth > Cheapest(w, swap) * MostGain)
                yield return $"takes cards that sell for {Cheapest(w, swap)} coins and gives {worth:0} with {reward.Value}.";
    }

    /// <summary>
    /// A level belongs to no footballer, so that ask fits all or none. An unknown type fits nobody,
    /// which makes Faults report the swap.
    /// </summary>
    static bool Fits(World w, Footballer f, Ask ask) => ask.Type switch
    {
        "Nationality" => f.Country == ask.Value,
        "CARD_LEVEL" => ask.Number() <= w.Upgrades.Levels.Length,
        "MIN_OVR" or "POSITION" or "EDITION" => Check.Meets(w, f, ask, w.YearStart),
        _ => false,
    };

    /// <summary>Place by place, the footballer who meets most of what is still wanted.</summary>
    static bool CanBeFilled(World w, Swap swap)
    {
        List<Footballer> placed = [];
        while (placed.Count < swap.Cards)
        {
            // Counted anew for each place, since one footballer can serve several asks at once.
            // Choices are never taken back, and ties go to the earlier footballer.
            var open = Open();
            placed.Add(w.Footballers.Except(placed).MaxBy(f => open.Count(ask => Fits(w, f, ask)))!);
        }
        return Open().Count == 0;

        List<Ask> Open() => [.. swap.Asks.Where(ask => placed.Count(f => Fits(w, f, ask)) < ask.Cards)];
    }

    /// <summary>What the shop pays for the weakest cards that the ratings allow.</summary>
    static int Cheapest(World w, Swap swap) => Enumerable.Range(0, swap.Cards)
        .Select(place => swap.Asks.Where(ask => ask.Type == "MIN_OVR" && ask.Cards > place).Select(ask => ask.Number()).DefaultIfEmpty().Max())
        .Sum(rating => w.Footballers.Where(f => f.Overall >= rating).Select(f => w.Shop.Sell[f.Rarity]).DefaultIfEmpty().Min());

    /// <summary>
    /// Null marks a reward that can't be looked up, which Faults reports apart from a wrong price.
    /// </summary>
    static double? Worth(World w, Reward reward) => reward.Kind switch
    {
        "CARD_PACK" when Array.Find(w.Shop.Packs, pack => pack.Key == reward.Value) is { } pack => Check.Worth(w, pack),
        "CARD_PLAYER_EDITION" when int.TryParse(reward.Value, out var id) && w.Knows(id) => w.Shop.Sell[w.Footballer(id).Rarity],
        _ => null,
    };
}
