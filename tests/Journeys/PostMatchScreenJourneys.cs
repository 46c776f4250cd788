using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Matches.Engine;
using static Velmora.Game.Matches.MatchWebSocketMessages.MatchEventType;

namespace Velmora.Tests;

public class PostMatchScreenJourneys
{
    int _ends;

    [AvaloniaFact]
    public async Task A_comeback_is_celebrated_looked_back_on_and_paid_by_keys_alone()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        player.Arrange([new(MomentKind.Goal, Home: false), new(MomentKind.YellowCard)], [new(MomentKind.Goal), new(MomentKind.Miss), new(MomentKind.Goal)]);
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);
        await player.See("Victory");
        await player.PressByKeys("KeyEvents");
        await player.Pass(1.5);
        player.Picture("key events");
        Assert.Equal("2:1", player.Seen<ScorelinePanel>().Single().Score);
        var rows = player.Seen<KeyEventRow>().ToList();
        Assert.Equal(player.StoredMatch.Moments.Select(moment => moment.Minute).Reverse(), rows.Select(row => row.KeyEvent.Time));
        Assert.Null(rows[^1].Child);
        await player.Keys(Key.PageDown, Key.PageDown);
        await player.Pass(1);
        Assert.Contains($"{rows[^1].KeyEvent.Time}'", Journey.TextsIn(rows[^1]));

        await player.Keys(Key.Enter);
        await player.See("Comeback");
        Assert.Empty(player.Seen<ScorelinePanel>());
        Assert.False(IsTopBarShown(player));
        await player.See("Player of the match");
        await player.Pass(1);
        player.Picture("star");
        await player.Find<RewardsPopupView>();
        Assert.True(IsTopBarShown(player));
        await player.Pass(1.5);
        await player.Keys(Key.Enter);
        await player.Reach(EGameState.Squad);
        await player.Pass(1);
        player.Picture("squad");
        Assert.True(player.CanPress("Play") && IsTopBarShown(player));
    }

    [AvaloniaTheory]
    [InlineData(EMatchResult.Win, 12, 0, "Sieg", false)]
    [InlineData(EMatchResult.Draw, 1, 1, "Unentschieden", false)]
    [InlineData(EMatchResult.Lost, 0, 3, "verloren", true)]
    public async Task The_ways_on_come_after_the_result_and_the_tutorial_has_only_one(EMatchResult result, int own, int other, string title, bool isTutorial)
    {
        await using var player = Journey.Start(language: "de");
        var match = await HandedMatch.Begin(player);
        if (isTutorial) await player.StartClassicTutorial();
        var reports = 0;
        match.Get<Bus>().Subscribe<KeyEventClickedAnalyticEvent>(_ => reports++);
        await OpenResult(player, match, result, own, other);

        await player.Pass(1.2);
        Assert.False(player.Sees("Ironport"));
        await player.Pass(2);
        Assert.False(player.Sees("Weiter"));
        await player.See("Weiter", seconds: 1);
        await player.Pass(1.5);
        player.Picture(result.ToString());
        Assert.True(player.Sees(title) && player.Sees("<b>Mara</b>"));
        Assert.Equal([$"{own}", $"{other}"], player.Seen<PostMatchSide>().Select(side => side.FindControl<TextBlock>("Score")!.Text));
        await player.Touch("Höhepunkte");
        Assert.Equal(isTutorial ? 0 : 1, reports);
    }

    [AvaloniaFact]
    public async Task Escape_leads_from_the_result_through_XP_and_rewards_to_the_squad()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Arrange([new(MomentKind.Goal)], []);
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);

        await player.Until(() =>
        {
            if (player.State == EGameState.Squad) return true;
            player.Key(Key.Escape);
            return false;
        }, "leave the match by Escape", seconds: 60);
    }

    [AvaloniaFact]
    public async Task Two_presses_hurry_the_result_but_not_one_that_was_meant_for_the_last_duel()
    {
        await using var player = Journey.Start();
        await OpenResult(player, await HandedMatch.Begin(player), EMatchResult.Win, 2, 1);
        await player.Keys(Key.Space, Key.Space);
        Assert.False(player.Sees("Ironport"));
        await player.Pass(0.5);
        await player.Keys(Key.Space, Key.Space);
        Assert.True(player.CanPress("Next") && player.Sees("Victory"));
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_xp_is_summed_up_and_each_gauge_rises_when_its_share_arrives(string language)
    {
        await using var player = Journey.Start(language: language);
        var (view, shares) = await OpenXp(player);
        shares.BonusXpList = [new("highlight_hattrick", 0), new("highlight_differentlevel", 110)];
        view.InitFromQuery(shares);

        await player.See("+110");
        await player.Pass(0.5);
        player.Picture("summary");
        Assert.True(player.Sees(Terms.Get("PostMatch/Highlight_DifferentLevel_Title")) && player.Sees("1100"));
        await player.Find<PostMatchXPGauge>();
        // of the three first cards, one is full and one at the last level
        Assert.Equal([null, null, 0.25], Fills(player, shares)[..3]);
        await player.Until(() => Fills(player, shares)[2] == 0.5, "see the third gauge rise");
        player.Picture("flights");
        Assert.Equal(0.25, Fills(player, shares)[^1]);
        await player.Until(() => _ends > 0, "see the end");
        Assert.All(Fills(player, shares)[2..], fill => Assert.Equal(0.5, fill));
        Assert.Equal(shares.CardList[4].CardId, Star(player));
    }

    [AvaloniaFact]
    public async Task A_skip_keeps_the_gains_and_the_star_and_is_forgotten_at_the_next_match()
    {
        await using var player = Journey.Start();
        var (view, shares) = await OpenXp(player);
        foreach (var (before, seconds) in new[] { (0.5, 2.7), (4.2, 1.2) })
        {
            _ends = 0;
            view.InitFromQuery(shares);
            await player.Pass(before);
            Assert.False(player.Sees("Player of the match"));
            await player.Press("Skip");
            await player.Until(() => _ends > 0, "see the end", seconds);
            Assert.Equal((shares.CardList[4].CardId, 0.5), (Star(player), Fills(player, shares)[^1]));
            await player.Rest(10);
            Assert.Equal((1, false), (_ends, player.Frames.IsMoving));
        }
    }

    [AvaloniaFact]
    public async Task A_report_without_xp_or_star_and_with_a_stranger_still_ends()
    {
        await using var player = Journey.Start();
        var (view, shares) = await OpenXp(player);
        player.ExpectError("Could not find the card on pitch");
        player.ExpectError("Could not find the card from MatchXpDistributions");
        view.InitFromQuery(new() { CardList = [new() { CardId = "stranger" }, new() { CardId = shares.CardList[3].CardId }] });
        await player.See(Terms.Get("PostMatch/XpLimit"));
        Assert.Empty(player.Seen<XpRadial>());
        await player.Until(() => _ends > 0, "see the end", seconds: 10);
        Assert.Equal(player.Seen<SquadPitchPanel>().Single().Cards[^1].Card.CardData!.UserCardId, Star(player));
    }

    [Theory]
    [InlineData("10 FirstHalfStart 30 FirstHalfEnd 45 SecondHalfStart 60 80 SecondHalfEnd 91", "30 10", "80 60")]
    [InlineData("FirstHalfStart 10 SecondHalfStart 60", "60 0 10", "")]
    [InlineData("FirstHalfStart FirstHalfEnd 60", "", "")]
    public void Key_events_are_sorted_into_their_halves_the_latest_first(string match, string first, string second)
    {
        var halves = KeyEventHalves.Of([.. match.Split(' ').Select(word => int.TryParse(word, out var minute)
            ? new KeyEventData { Type = Goal, Time = minute }
            : new KeyEventData { Type = Enum.Parse<MatchWebSocketMessages.MatchEventType>(word) })]);
        Assert.Equal((first, second), (string.Join(' ', halves.First.Select(one => one.Time)), string.Join(' ', halves.Second.Select(one => one.Time))));
    }

    static async Task OpenResult(Journey player, HandedMatch match, EMatchResult result, int own, int other)
    {
        var config = await player.While(match.Get<ContentCatalogue>().LoadAsync<PostMatchConfig>(nameof(PostMatchConfig)));
        var args = new PostMatchResultArgs(
            (PostMatchTimeline)match.Get<ISceneObjectInstantiator>().Instantiate(config.GetTemplate(result)),
            new(null, 14), new(Pictures.Crest("Ironport", "IA"), 1, "Ironport Athletic and Rowing"), new(null, "Jon"), new(null, "<b>Mara</b>"), own, other);
        await player.While(match.Get<IViewService>().ShowViewAsync(EViewKey.PostMatchResult, args));
        match.Get<Bus>().Publish(new LoadStateCompletedEvent());
    }

    /// <summary>Each card has just gained 100 XP. That makes 200 of 400, except for the first two. The fifth is the star.</summary>
    async Task<(PostMatchXPAssignationView, MatchXpDistributions)> OpenXp(Journey player)
    {
        var match = await HandedMatch.Begin(player);
        var ids = match.Get<SquadService>().GetSquadRosterEntry().Select(entry => entry.FootballerData!.CardData.UserCardId).ToList();
        await player.Change(stored =>
        {
            foreach (var card in stored.Cards) card.Xp = card.Id == ids[0] ? 400 : 200;
            var best = stored.Cards.Single(card => card.Id == ids[1]);
            (best.Level, best.Xp) = (5, 7500);
        });
        match.Get<Bus>().Subscribe<PostMatchXpAssignationEndedEvent>(_ => _ends++);
        List<XpRequirements> levels = [new(1, 0, 400), new(2, 400, 1500), new(3, 1500, 3600), new(4, 3600, 7500), new(5, 7500, 9000)];
        return (await match.Open<PostMatchXPAssignationView>(EViewKey.PostMatchXpAssignation), new()
        {
            TotalTeamXpEarnings = 990,
            CardList = [.. ids.Select((id, i) => new CardXpDistribution { CardId = id, Level = i == 1 ? 5 : 1, XpRequirementsList = levels, Earnings = new(100, StarPlayer: i == 4) })],
        });
    }

    static double?[] Fills(Journey player, MatchXpDistributions shares) =>
    [
        .. shares.CardList.Select(share =>
            player.Seen<PitchCard>().Single(card => card.Card.CardData!.UserCardId == share.CardId).Children.OfType<PostMatchXPGauge>().Single().ShownFill),
    ];

    static string Star(Journey player) => player.Seen<CardHolderComponent>().Single(holder => holder.Name == "Anchor").Card!.CardData!.UserCardId;

    static bool IsTopBarShown(Journey player) => player.Get<BarsService>().TopBarVisibility.Value;
}
