/*
 * Plays the half-time screens through a journey: the choice between attack and defence, the
 * substitutions view and the score banner. Each test begins a HandedMatch, sets the finish time or
 * score it needs, opens one view and then moves the journey's time on. The field _returns counts
 * how often a view sends the player back to the match, by callback or by bus event, so that a test
 * can tell one return from none or two.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class HalfTimeScreenJourneys
{
    static readonly Point Card = new(720, 1100);

    /// <summary>
    /// xUnit builds a new instance for each case, so the count starts at zero without a reset.
    /// </summary>
    int _returns;

    [AvaloniaTheory]
    [InlineData(0.25, "attack", "75", "55")]
    [InlineData(-0.4, "defend", "65", "65")]
    public async Task A_pull_shows_its_five_points_and_is_told_once(double across, string choice, string attack, string defense)
    {
        await using var player = Journey.Start();
        await OpenChoice(player, seconds: 60.5);
        Assert.True(player.Sees("1:00"));

        // A pull of 72 to the right is too short to choose: after the drop the stats read 70 and
        // 60 and nothing is recorded. The 0.25 case pulls 360 and counts.
        await player.Drag(Card, Card + new Vector(1440 * 0.05, 0));
        await player.Drop();
        Assert.Equal(("70", "60", 0), (Stat("Attack"), Stat("Defense"), (await Chosen(player)).Count));

        await player.Drag(Card, Card + new Vector(1440 * across, 0));
        Assert.Equal((attack, defense), (Stat("Attack"), Stat("Defense")));
        player.Picture(choice);
        await player.Drop();
        // The card is already dropped, so a second choice would show up as an extra entry in the
        // record.
        await player.Press("Neutral");
        Assert.Equal(0, _returns);
        await player.Rest(70);
        Assert.Equal([choice], await Chosen(player));
        Assert.Equal(1, _returns);

        string? Stat(string name) => player.Seen<SquadStat>().Single(stat => stat.Name == name).FindControl<TextBlock>("Value")!.Text;
    }

    [AvaloniaTheory]
    [InlineData("defend", Key.Right, Key.Left, Key.Left, Key.Space)]
    [InlineData("attack", Key.Right, Key.Right, Key.Enter)]
    [InlineData("neutral", Key.Enter, Key.Enter)]
    [InlineData("", Key.Right, Key.Escape)]
    public async Task Keys_choose_as_well(string choice, params Key[] keys)
    {
        await using var player = Journey.Start(language: "de");
        await OpenChoice(player, seconds: 30);
        player.Picture();
        // he has read the question
        await player.Pass(1.1);
        await player.Keys(keys);
        await player.Pass(1);
        // Concat joins the recorded actions, so a choice recorded twice fails as well as a wrong
        // one.
        Assert.Equal((choice, 1), (string.Concat(await Chosen(player)), _returns));
    }

    [AvaloniaTheory]
    [InlineData(9.5, 9)]
    [InlineData(-4, 1)]
    public async Task The_choice_lives_on_what_is_left_of_half_time(double left, int lasts)
    {
        await using var player = Journey.Start();
        await OpenChoice(player, left);
        // Looks at both sides of the end: with 9.5 seconds left nothing has returned at 8.8, but
        // it has at 9.3. A finish time 4 seconds past still leaves the choice open at 0.8 and
        // closed by 1.3.
        await player.Pass(lasts - 0.2);
        Assert.Equal(0, _returns);
        await player.Pass(0.5);
        Assert.Equal((1, 0, true), (_returns, (await Chosen(player)).Count, player.Sees("0:00")));
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_time_for_changes_runs_out_once_but_not_in_the_tutorial(bool isTutorial)
    {
        await using var player = Journey.Start();
        var match = await HandedMatch.Begin(player);
        if (isTutorial) await player.StartClassicTutorial();
        match.Get<Bus>().Subscribe<HalfTimeBackToMatchEvent>(_ => _returns++);
        match.Service.SubstitutionsFinishTime = player.Frames.RealTime + 5.5;
        await match.Open<HaltTimeSubView>(EViewKey.HalfTimeSub);
        await player.See("Changes left: 5");
        var subs = player.Hear<SubButtonClicked>();
        match.Get<Bus>().Publish(new SquadSubbingCompletedEvent([new("a", "b", 1), new("c", "d", 2), new("e", "f", 3)]));
        await player.Pass(4.5);
        Assert.Equal((true, 0, 1), (player.Sees("Changes left: 2"), _returns, subs.Count));
        await player.Rest(20);
        Assert.Equal(isTutorial ? 0 : 1, _returns);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_banner_ends_by_itself_or_by_a_press(bool presses)
    {
        await using var player = Journey.Start(language: "de");
        var match = await HandedMatch.Begin(player);
        match.Service.UpdateScores(1, 2, "40");
        var banner = await match.Open<HalfTimeQuickView>(EViewKey.HalfTimeQuick);
        await player.Pass(1);
        Assert.True(player.Sees("1 : 2"));
        player.Picture();
        if (presses) player.Key(Key.Space);
        // Without a press the banner must still be running after one second; with Space it must
        // have ended before the wait below.
        Assert.Equal(presses, banner.IsAnimFinished);
        await player.Until(() => banner.IsAnimFinished, "see the banner end", seconds: 3);
    }

    static async Task<List<string?>> Chosen(Journey player) =>
        [.. (await player.Records()).Where(record => (string?)record["name"] == "match-interaction-defendOrAttack-choose").Select(record => (string?)record["props"]!["action"])];

    /// <summary>
    /// The finish time is a moment on the journey's clock, so negative seconds open the view after
    /// time is up.
    /// </summary>
    async Task OpenChoice(Journey player, double seconds)
    {
        var match = await HandedMatch.Begin(player);
        match.Get<PlayerManager>().UpdateSquadTeamStats(new() { TeamAtk = 70, TeamDef = 60 });
        match.Get<IAnalyticsService>().ActivateAnalytics();
        match.Service.SubstitutionsFinishTime = player.Frames.RealTime + seconds;
        (await match.Open<MatchInteractionsView>(EViewKey.MatchInteractions)).OnBackToMatch = () => _returns++;
    }
}
