using System.Collections.Concurrent;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Rewards;

namespace Velmora.Server.Shop;

/// <summary>What players are told of a pack, worked out once a day from the drum that draws it.</summary>
sealed class PackFacts(World world, CardAnswers cards)
{
    const int Samples = 5;

    /// <summary>Where the lines of the odds begin. Clients show seven.</summary>
    static readonly int[] Lines = [0, 60, 65, 70, 75, 80, 85];

    readonly ConcurrentDictionary<string, Facts> _known = [];

    /// <param name="Value">The least and the best rating.</param>
    /// <param name="Likelihood">In percent, for any one card of the pack.</param>
    public sealed record Line(int[] Value, double Likelihood);

    /// <param name="Candidates">The best first.</param>
    /// <param name="Edition">The likeliest.</param>
    sealed record Facts(int Day, Footballer[] Candidates, Line[] Odds, string Edition);

    public Line[] Odds(Pack pack, DateTimeOffset now) => Of(pack, now).Odds;

    /// <summary>Such as "70-79".</summary>
    public string Ratings(Pack pack, DateTimeOffset now) => $"{Odds(pack, now)[0].Value[0]}-{Odds(pack, now)[^1].Value[1]}";

    public object Preview(Pack pack, DateTimeOffset now)
    {
        var (_, candidates, odds, edition) = Of(pack, now);
        return new
        {
            editions = candidates.Select(footballer => world.Editions[footballer.Edition].Wire).Distinct(),
            totalCards = pack.Cards,
            overallProbabilities = odds,
            editionComposition = new[] { new { key = edition, value = pack.Cards } },
            ovrCompositionByEdition = new[] { new { key = edition, value = new { min = candidates[^1].Overall, max = candidates[0].Overall } } },
            // from the best down in even steps: not only what is seldom drawn
            cards = Enumerable.Range(0, Samples).Select(step => candidates[step * candidates.Length / Samples]).Distinct().Select(footballer => cards.Card(footballer)),
        };
    }

    Facts Of(Pack pack, DateTimeOffset now) =>
        _known.TryGetValue(pack.Key, out var facts) && facts.Day == Days.Of(now) ? facts : _known[pack.Key] = WorkOut(pack, now);

    Facts WorkOut(Pack pack, DateTimeOffset now)
    {
        var drum = new PackDrum(world, pack, now);
        Footballer[] candidates = [.. drum.Candidates.OrderByDescending(footballer => footballer.Overall)];
        var odds = candidates.GroupBy(LineOf).OrderBy(line => line.Key).Select(line =>
            new Line([line.Last().Overall, line.First().Overall], Math.Round(100 * drum.ChanceOf(footballer => LineOf(footballer) == line.Key), 3)));
        var edition = world.Editions.MaxBy(known => drum.ChanceOf(footballer => footballer.Edition == known.Key)).Value;
        return new(Days.Of(now), candidates, [.. odds], edition.Wire);
    }

    static int LineOf(Footballer footballer) => Array.FindLast(Lines, least => least <= footballer.Overall);
}
