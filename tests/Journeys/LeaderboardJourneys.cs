/*
 * Checks the weekly leaderboard, the collectors' board, the web page version and the wording of
 * ranks. The journeys open a board as a player would and compare what is shown with the server's
 * data or with the analytics events overheard. Several tests hold, refuse or replace the server's
 * answer; replacements are set before sign-in, so that the client does not get the real answer
 * first. Open, OwnRow and Shows are the shared steps for reaching the weekly board and reading its
 * parts.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Input.Platform;

namespace Velmora.Tests;

public class LeaderboardJourneys
{
    const ELeaderboardType Weekly = ELeaderboardType.WEEKLY_LEAGUE_POINTS;

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Two_players_climb_see_each_other_and_begin_anew_on_monday(string language)
    {
        await using var player = Journey.Start(name: "WeeklyBoard", language: language);
        await player.SignIn();
        // Listening starts before the first opening, so viewed[0] belongs to the unranked board
        // and viewed[1] to the climbed one.
        var viewed = player.Overhear<LeaderboardViewedAnalyticEvent>();
        await player.See(Terms.Get("Social/Event/Ranking/Unranked"));
        await Open(player);
        player.Picture("unranked");
        Assert.Equal("-1", viewed[0].LeaderboardLastRank);
        Assert.False(Shows(await OwnRow(player), "IncreasedRank"));
        await player.Keys(Key.Escape);

        using var other = await OtherPlayer.Join(player);
        // The two win counts come back as scores below: 200 wins at three points make 600, and 32
        // wins make 96.
        await player.WinLeagueMatches(200, other.Id);
        await player.WinLeagueMatches(32);
        await player.ComeHomeAgain();
        await player.Pass(2);
        player.Picture("home");
        await Open(player);
        player.Picture("climbed", large: language == "en");
        var theirs = await other.Get(new FetchLeaderboardQuery(Weekly));
        // The rank is read through the other player's query, so it does not rest on what the
        // tested client shows. Single also proves that the player is listed exactly once.
        var rank = theirs.Top20.Single(position => position.UserId == player.Stored.Id).Rank;
        // The rank reported at the first opening has to return in the second event, which ties the
        // two visits together.
        Assert.Equal(new($"{Weekly}", $"{rank}", viewed[0].LeaderboardRank, "96", "600", $"{theirs.Top20[1].Score}", $"{theirs.Top20[2].Score}"), viewed[1]);
        Assert.True(player.Sees(other.Stored.Name) && Shows(await OwnRow(player), "IncreasedRank") && player.IsOnTop(await OwnRow(player)));
        await player.Keys(Key.Escape);

        // The jump has to cross the start of a new week; the empty board below shows that it did.
        await player.Skip(TimeSpan.FromHours(36));
        await player.ComeHomeAgain();
        await Open(player);
        await player.See(Terms.Get("Social/Leaderboard/Empty"));
        // Going from a rank to none because the week began anew must not look like a fall.
        Assert.False(Shows(await OwnRow(player), "DecreasedRank"));
        player.Picture("monday");
    }

    [AvaloniaFact]
    public async Task The_albums_button_has_a_dot_until_the_rank_was_seen()
    {
        await using var player = Journey.Start();
        LeaderboardButton button;
        // While this answer is held back the button is on screen without a known rank. The dot can
        // then be seen to appear once the block ends and the answer arrives.
        using (player.Line.Hold("COMPLETED_COLLECTIONS"))
        {
            await player.SignIn();
            await player.Press("Collection");
            button = await player.Find<LeaderboardButton>(player.IsOnTop);
            await player.Pass(3);
        }
        await player.Until(() => Shows(button, "Notification"), "hear of a rank");
        player.Picture("dot");
        await player.Touch(button);
        await player.See("Collectors");
        await player.Pass(2);
        player.Picture();
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Collectors");
        Assert.False(Shows(button, "Notification"));

        await player.ComeHomeAgain();
        await player.Press("Collection");
        // The button is looked up again after the return home, so this shows that the seen rank is
        // remembered beyond the first control.
        Assert.False(Shows(await player.Find<LeaderboardButton>(player.IsOnTop), "Notification"));
    }

    [AvaloniaFact]
    public async Task A_board_that_is_late_or_missing_can_be_left_and_asked_for_again()
    {
        await using var player = Journey.Start();
        player.ExpectError("Cant find leaderboard type");
        player.AllowError("Invalid response");
        using (player.Line.Refuse("top20"))
        {
            await player.SignIn();
            await player.Press("More");
            await player.Press("Leaderboard");
            await player.See("didn't load");
            player.Picture("missing");
        }
        // The retry stays unanswered inside this block, so Escape is tried on a board that is
        // still loading. The second opening is also made in here and gets its answer when the hold
        // ends.
        using (player.Line.Hold("top20"))
        {
            await player.Press("Try again");
            player.Picture("loading");
            await player.Keys(Key.Escape);
            Assert.Empty(player.Seen<VelmoraLeaderboardView>());
            await player.Press("More");
            await player.Press("Leaderboard");
        }
        await player.See("No rank yet");
    }

    /// <summary>
    /// Rank 2 equals that of the one listed row, and 35 lies outside the list. Neither may mark
    /// Mara's row as his own or add a second row.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(2)]
    [InlineData(35)]
    public async Task A_player_whose_position_is_hidden_has_no_row_of_his_own(int rank)
    {
        await using var player = Journey.Start();
        var board = new { top20 = new[] { new { rank = 2, username = "Mara" } }, userPosition = new { rank, isBlacklisted = true } };
        player.Line.Answer("top20", new { data = new { user = new { leaderboard = board } } });
        await player.SignIn();
        await Open(player);
        Assert.DoesNotContain("MyPlayer", Assert.Single(player.Seen<LeaderboardUserPosition>()).Classes);
    }

    [AvaloniaTheory]
    [InlineData(null)]
    [InlineData("https://elsewhere.test/board?type=WEEKLY_LEAGUE_POINTS")]
    public async Task The_page_gets_no_token_and_only_the_own_servers_gets_a_code(string? foreignPage)
    {
        await using var player = Journey.Start(name: "BoardPage", language: "de");
        if (foreignPage != null) player.Line.Answer("leaderboardUrl", new { data = new { init = new { leaderboard = new { leaderboardUrl = foreignPage } } } });
        await player.SignIn();
        var viewed = player.Overhear<LeaderboardViewedAnalyticEvent>();
        await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.WebviewLeaderboard));
        await player.Press(Terms.Get("Common/Copy"));
        // The address is taken from the clipboard, the way a player would get it, so the checks
        // apply to what could be passed on to others.
        var address = (await TopLevel.GetTopLevel(player.Stage)!.Clipboard!.TryGetTextAsync())!;
        player.Picture();

        Assert.Equal([new($"{Weekly}")], viewed);
        Assert.DoesNotContain(player.Get<QueryManager>().AuthToken, address);
        // Full equality shows that the foreign address gains the locale and nothing else, so no
        // code is handed to it.
        if (foreignPage != null) Assert.Equal($"{foreignPage}&Locale=de", address);
        else
        {
            using var browser = HttpService.CreateClient();
            var page = await browser.GetStringAsync(address);
            Assert.True(page.Contains(player.Stored.Name) && page.Contains("Bestenliste"));
            // The same address is fetched a second time and no longer names the player: the code
            // in it works once.
            Assert.DoesNotContain(player.Stored.Name, await browser.GetStringAsync(address));
        }
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<LeaderboardView>());
    }

    /// <summary>
    /// The first bound includes its own rank, the later ones do not: 3 is told exactly, 4 to 9 use
    /// the entry under 10, 10 to 99 the entry under 100, and 100 itself counts as unranked. The
    /// first number of an entry fills the text, so 1 becomes #1k.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(3, "#3")]
    [InlineData(4, "#1k")]
    [InlineData(9, "#1k")]
    [InlineData(10, "#2k")]
    [InlineData(99, "#2k")]
    [InlineData(100, "No rank yet")]
    public void A_rank_is_told_by_its_bracket(int rank, string told)
    {
        Terms.Begin("en");
        const string Ranking = "Social/Event/Ranking/";
        var text = new TextBlock();
        new LeaderboardConfig([3, 10, 100], new() { [10] = new(1, Ranking + "Rank_Thousand"), [100] = new(2, Ranking + "Rank_Thousand") }, Ranking + "Rank", Ranking + "Unranked", [], []).SetText(text, rank);
        Assert.Equal(told, text.Text);
    }

    /// <summary>
    /// Expects home to be on screen. The fixed wait lets the board load and settle before rows are
    /// read or pictures taken.
    /// </summary>
    static async Task Open(Journey player)
    {
        await player.Press("WeeklyBoard");
        await player.Pass(2.5);
    }

    static Task<LeaderboardUserPosition> OwnRow(Journey player) => player.Find<LeaderboardUserPosition>(row => row.Classes.Contains("MyPlayer"));

    /// <summary>
    /// A part that does not exist throws here and is not taken for a hidden one. IsVisible is the
    /// control's own flag and says nothing of its parents.
    /// </summary>
    static bool Shows(Control control, string part) => control.FindControl<Control>(part)!.IsVisible;
}
