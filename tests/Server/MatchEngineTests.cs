/*
 * Checks the match engine statistically: seeded matches are played in bulk, and shares of wins,
 * goals and chances must fall into fixed ranges. Play builds a match from two halves, handing the
 * moments of the first to the second as its past, and Side builds an eleven of equal cards whose
 * ids reveal their lane. Other tests hand the engine or the Commentator a made-up past and look at
 * what follows from it. Seeds are derived from loop numbers or fixed words, so a failure can be
 * repeated. Just the test of unequal elevens needs a running server, for its teams.
 */
using System.Text.RegularExpressions;
using Velmora.Server.Content;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Neighbours;
using Dice = Velmora.Art.Dice;

namespace Velmora.Tests;

public class MatchEngineTests
{
    /// <summary>
    /// Serves both as the number of seeds and as the divisor in Share, so the ranges below depend
    /// on it: fewer matches would scatter the shares more widely.
    /// </summary>
    const int Matches = 20_000;

    static readonly World World = new(Path.Combine(AppContext.BaseDirectory, "content", "world"));
    static readonly Texts Texts = new(new(""));

    /// <summary>
    /// The first number is how many points the home side's overall rating exceeds the away side's.
    /// At 20 the home side must win 85 to 99 percent, so an upset has to remain possible.
    /// </summary>
    [Theory]
    [InlineData(0, 0.36, 0.40)]
    [InlineData(5, 0.50, 0.60)]
    [InlineData(10, 0.62, 0.75)]
    [InlineData(20, 0.85, 0.99)]
    public async Task TheBetterElevenWinsMoreOftenButNeverAlways(int better, double fewestWins, double mostWins)
    {
        await using var server = await TestServer.StartAsync();
        var teams = server.Service<Neighbourhood>().All
            .Select(club => (Team: server.Service<Teams>().Of(Rival.Of(club).Lineup()), club.Id)).ToList();
        // The gap must be exact: with better at 5, a side of 70 at home meets sides of 65. With 0
        // each pair occurs both ways round, which keeps home and away comparable.
        var pairs = (from home in teams from away in teams where home.Id != away.Id && home.Team.Values.OverallRating == away.Team.Values.OverallRating + better select (home.Team, away.Team)).ToList();
        var dice = new Dice("pairs");

        // The pattern just takes the picked pair apart and always matches, so the empty branch is
        // never played. ToList fixes the result, because a second enumeration would draw other
        // pairs.
        var matches = Enumerable.Range(0, Matches).Select(seed => dice.Pick(pairs) is var (home, away) ? Play(home, away, seed) : []).ToList();

        var scores = matches.ConvertAll(Score.After);
        double Share(Func<Score, bool> result) => scores.Count(result) / (double)Matches;
        var (wins, draws, losses, goals) = (Share(s => s.Home > s.Away), Share(s => s.Home == s.Away), Share(s => s.Home < s.Away), scores.Average(s => s.Home + s.Away));
        var duels = matches.SelectMany(match => match).Where(moment => moment.Shot is not null).ToList();
        TestContext.Current.SendDiagnosticMessage($"+{better}: won {wins:P1}, drawn {draws:P1}, lost {losses:P1}, {goals:F2} goals, {duels.Count(duel => duel.Home) / (double)duels.Count:P1} of the chances");
        Assert.InRange(wins, fewestWins, mostWins);
        // Splits a match at minute 45 and checks each half by itself: at most seven moments, two
        // to four of them shots.
        Assert.All(matches.SelectMany(match => match.GroupBy(moment => moment.Minute <= 45)), half =>
            Assert.True(half.Count() <= 7 && half.Count(moment => moment.Shot is not null) is >= 2 and <= 4));
        // Goals, draws and the balance of wins and losses are pinned down for level sides alone.
        if (better > 0)
            return;
        Assert.InRange(goals, 2.4, 3.2);
        Assert.InRange(draws, 0.20, 0.28);
        Assert.InRange(wins - losses, -0.015, 0.015);
    }

    [Theory]
    [InlineData(30, 20, 61)]
    [InlineData(25, 25, 50)]
    [InlineData(30, 70, 31)]
    public void TheShownChanceIsTrue(int attack, int defense, int shown)
    {
        // Both sides get the same values, so each shot has the same odds whoever takes it, and a
        // single shown chance is expected.
        var duels = Enumerable.Range(0, Matches).SelectMany(seed => Play(Side("h", attack, defense), Side("a", attack, defense), seed)).Where(moment => moment.Shot is not null).ToList();

        Assert.Equal([shown], duels.Select(duel => duel.Shot!.Chance).Distinct());
        // The goals actually scored must match the percentage shown to within half a point: for
        // 61, between 60.5 and 61.5.
        Assert.InRange(100.0 * duels.Count(duel => duel.Kind == MomentKind.Goal) / duels.Count, shown - 0.5, shown + 0.5);
        Assert.InRange(duels.Count(duel => duel.Card.Contains("FWD")) / (double)duels.Count, 0.7, 0.9);
    }

    [Theory]
    [InlineData(MomentKind.RedCard, 0.30, 0.37)]
    [InlineData(MomentKind.Injury, 0.41, 0.46)]
    public void ACardThatIsOutActsNoMoreAndIsMissed(MomentKind fate, double fewestChances, double mostChances)
    {
        // Side numbers its cards from 0, so h-FWD-10 is the last of the home eleven. He goes out
        // in minute 10, and the second half is then played on that past.
        Moment[] past = [new(10, fate, true, "h-FWD-10", "a-DEF-1")];

        // The closing 0 is the injury chance, so no further injury disturbs the shares.
        var later = Enumerable.Range(0, 5000).SelectMany(seed => MatchEngine.Play(2, Side("h"), Side("a"), past, new($"{seed}"), 0)).ToList();

        Assert.DoesNotContain(later, moment => new[] { moment.Card, moment.Other, moment.Shot?.Assist }.Contains("h-FWD-10"));
        Assert.InRange(later.Where(moment => moment.Shot is not null).Average(duel => duel.Home ? 1 : 0), fewestChances, mostChances);
    }

    /// <summary>The past is one shot at the keeper, with or without a bonus, by a side that is level or far ahead.</summary>
    [Theory]
    [InlineData(4, 0, 64)]
    [InlineData(0, 0, 60)]
    [InlineData(0, 2, 62)]
    public void AKeeperKeepsTheBonusOfHisFirstIntenseDuel(int firstBonus, int lead, int defense)
    {
        var goals = Enumerable.Repeat(new Moment(1, MomentKind.Goal, true, "", ""), lead).ToList();
        var first = MatchEngine.Stage(1, Side("h"), Side("a", bonus: firstBonus), goals, new("dice"), [new(MomentKind.Miss)]);
        // The second half offers a bonus of 2, yet the keeper keeps what his first intense duel
        // gave: 60 + 4 = 64, or 60 + 0 = 60. After a two-goal lead the first shot did not count as
        // intense, so the new bonus applies: 60 + 2 = 62.
        var second = MatchEngine.Stage(2, Side("h"), Side("a", bonus: 2), [.. goals, .. first], new("dice"), [new(MomentKind.Miss)]);

        Assert.Equal((defense, defense > 60), (second[0].Shot!.Defense, second[0].Shot!.HasBonus));
    }

    [Theory]
    [InlineData("en_US", "en")]
    [InlineData("de_DE", "de")]
    [InlineData("xx", "en")]
    public void CommentaryIsFilledInAndNeverRepeats(string language, string spoken)
    {
        // Turns each text into a pattern in which a placeholder matches the name or digits with
        // colons. Regex.Escape puts a backslash before the opening brace but not the closing one,
        // hence the lopsided search.
        var patterns = Texts.Commentary.SelectMany(lines => lines)
            .ToDictionary(line => line, line => new Regex("^" + Regex.Replace(Regex.Escape(Texts.Say(spoken, line.Term)), @"\\\{\w+}", @"(Name|[\d:]+)") + "$"));
        foreach (var seed in Enumerable.Range(0, 200))
        {
            var moments = Play(Side("h"), Side("a"), seed);
            var commentator = new Commentator(Texts, language, _ => "Name", [], new($"{seed}"));

            // Single fails if a spoken text fits no pattern or several. Comparing the keys catches
            // a repeated line even when its filled-in numbers differ.
            var said = moments.SelectMany((moment, i) => commentator.Tell(moment, moments[..i])).Select(text => patterns.Single(line => line.Value.IsMatch(text)).Key).ToList();

            Assert.Distinct(said);
        }
        Assert.All(Texts.Commentary, lines => Assert.True(lines.Count(line => line.When is []) >= 12));
    }

    [Fact]
    public void CommentaryKnowsScoreAndMinute()
    {
        Moment Goal(int minute, bool home) => new(minute, MomentKind.Goal, home, $"{home}", "keeper", new(1, 1, "mate", false));

        // Home equalises in minute 88 after conceding in minute 5. Many seeds are needed for the
        // three expected lines to turn up among the random choices.
        var said = Enumerable.Range(0, 500).SelectMany(seed => new Commentator(Texts, "en", _ => "Name", [], new($"{seed}")).Tell(Goal(88, true), [Goal(5, false)])).ToHashSet();

        Assert.Superset(new HashSet<string> { "Just in time! Name levels it!", "All square! Name makes it 1:1!", "Minute 88, and Name finds fresh legs\u00a0…" }, said);
        Assert.DoesNotContain(said, line => Regex.IsMatch(line, "lead|early|break|Hat-trick"));
    }

    static List<Moment> Play(Team home, Team away, int seed)
    {
        var first = MatchEngine.Play(1, home, away, [], new($"{seed}/1"), World.Economy.Injury.ChancePerMatch);
        return [.. first, .. MatchEngine.Play(2, home, away, first, new($"{seed}/2"), World.Economy.Injury.ChancePerMatch)];
    }

    static Team Side(string name, int attack = 60, int defense = 60, int bonus = 0) => new(new(60, 60, 60, 60, 60),
        [.. "GKP DEF DEF DEF DEF MID MID MID FWD FWD FWD".Split(' ').Select((lane, i) => new Actor($"{name}-{lane}-{i}", lane, new(attack, 0), new(defense, bonus)))]);
}
