using System.Text.Json;
using Velmora.Server.Content;
using Velmora.Server.Matches.Engine;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Matches;

/// <summary>Finds words for the moments of one match, never the same twice.</summary>
/// <param name="language">The player's, such as "de_DE".</param>
/// <param name="nameOf">A card's name by its id.</param>
/// <param name="said">The lines that are used up; it grows.</param>
sealed class Commentator(Texts texts, string language, Func<string, string> nameOf, ICollection<string> said, Dice dice)
{
    /// <summary>A line that is made for the occasion beats one that fits always.</summary>
    const int OccasionWeight = 5;

    /// <summary>A duel has two lines. The first is read before the shot, so it must not give the end away.</summary>
    public string[] Tell(Moment moment, IReadOnlyList<Moment> before)
    {
        var score = Score.After(before);
        var occasions = Occasions(moment, before).ToList();
        var outcome = Fill(Choose(JsonNamingPolicy.CamelCase.ConvertName($"{moment.Kind}"), occasions), moment, score.With(moment));
        return moment.Shot is null ? [outcome] : [Fill(Choose("attack", occasions), moment, score), outcome];
    }

    static IEnumerable<Occasion> Occasions(Moment moment, IReadOnlyList<Moment> before)
    {
        yield return Score.After(before).Lead(moment.Home) switch
        {
            < -1 => Occasion.FarBehind,
            -1 => Occasion.Behind,
            0 => Occasion.Level,
            1 => Occasion.Ahead,
            _ => Occasion.FarAhead,
        };
        if (moment.Minute switch { <= 10 => Occasion.Early, >= 42 and <= 45 => Occasion.Break, >= 82 => Occasion.Late, _ => (Occasion?)null } is { } time)
            yield return time;
        if (before.Count(m => m.Kind == MomentKind.Goal && m.Card == moment.Card) is var goals and (1 or 2))
            yield return goals == 1 ? Occasion.ScoredOnce : Occasion.ScoredTwice;
    }

    string Choose(string kind, List<Occasion> occasions)
    {
        var fitting = texts.Commentary[kind].Index().Where(line => line.Item.When.All(occasions.Contains)).ToList();
        var fresh = fitting.FindAll(line => !said.Contains($"{kind}/{line.Index}"));
        var (index, chosen) = dice.Pick(fresh.Count > 0 ? fresh : fitting, line => MathF.Pow(OccasionWeight, line.Item.When.Length));
        said.Add($"{kind}/{index}");
        return texts.Say(texts.Spoken(language), chosen.Term);
    }

    string Fill(string line, Moment moment, Score score) => line
        .Replace("{card}", nameOf(moment.Card))
        .Replace("{other}", nameOf(moment.Other))
        .Replace("{mate}", moment.Shot is { } shot ? nameOf(shot.Assist) : "")
        .Replace("{minute}", $"{moment.Minute}")
        .Replace("{score}", $"{score.Home}:{score.Away}");
}
