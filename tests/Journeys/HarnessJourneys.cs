/*
 * Tests the test harness itself: its clock, its gathering of faults and its reading of texts. The
 * first three tests drive a Journey, which reports the faults it has gathered when it is disposed.
 * The last needs no Journey and hands a single TextBlock to the Proofreader.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Layout;
using Avalonia.Media;
using Avalonia.VisualTree;
using Xunit.Sdk;

namespace Velmora.Tests;

/// <summary>What all other journeys rely on.</summary>
public class HarnessJourneys
{
    [AvaloniaFact]
    public async Task A_week_passes_for_game_and_server_alike()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var start = player.Now;
        await player.Skip(TimeSpan.FromDays(7));

        var onServer = (await player.While(player.Get<QueryManager>().Send(new GetServerTimeQuery()))).Data;
        // The server is compared with the journey's clock, then the game with the server, so
        // neither can lag behind unnoticed.
        Assert.Equal(start.UtcDateTime.AddDays(7), onServer!.Value, TimeSpan.FromSeconds(1));
        Assert.Equal(onServer.Value, player.Get<DateTimeUtil>().GetServerTime(), TimeSpan.FromSeconds(1));
    }

    [AvaloniaFact]
    public async Task With_motion_styles_move_by_the_journeys_clock()
    {
        await using var player = Journey.Start(language: "de", motion: true);
        await player.SignIn();
        await player.Pass(2);
        await player.Press("More");
        var menu = await player.Find<MoreMenu>();

        var opening = Look();
        player.Picture("opening");
        // No time was passed between the two looks, so even taking a picture must not move an
        // animation on.
        Assert.Equal(opening, Look());
        await player.Pass(1);
        Assert.NotEqual(opening, Look());
        player.Picture("open");

        string Look() => string.Join(' ', menu.GetVisualDescendants().Select(part => (part.Opacity, part.RenderTransform?.Value)));
    }

    [AvaloniaFact]
    public async Task A_journey_fails_for_every_fault_on_its_way()
    {
        // There is no "await using" here: disposing is what throws, and the test has to catch that
        // itself.
        var player = Journey.Start();
        await player.SignIn();
        player.ExpectError("meant");
        // No such error ever comes. An expectation that isn't met is a fault too, so its words
        // must turn up in the message below.
        player.ExpectError("in vain");
        TinyLog.Error("This is meant.");
        Detached.Run(() => throw new InvalidOperationException("Nobody awaits this."));
        Terms.Get("Common/Nonesuch");
        await player.While(player.Get<QueryManager>().Send(new MisspeltQuery()));
        // A visible text is spoilt by hand; the picture taken next is what has it read.
        player.Seen<HomeView>().Single().GetVisualDescendants().OfType<TextBlock>().First(text => text.IsEffectivelyVisible).Text = "{0}";
        player.Picture();
        player.Get<SoundPlayer>().Post("AUE_NONESUCH");

        // All faults come in one exception, so a single message can be searched for the six of
        // them, and for the absence of the expected one.
        var faults = (await Assert.ThrowsAsync<FailException>(async () => await player.DisposeAsync())).Message;
        Assert.All(["Nobody awaits this.", "Common/Nonesuch", "usernmae", "unfilled parameter", "AUE_NONESUCH", "in vain"], fault => Assert.Contains(fault, faults));
        Assert.DoesNotContain("This is meant.", faults);
    }

    [AvaloniaTheory]
    [InlineData("Kick off", "", null)]
    [InlineData("Kick off now", "wrap", null)]
    [InlineData("3/5 in/out", "wrap", null)]
    [InlineData("Kick off the second half", "", "is cut off")]
    [InlineData("Kick off the second half", "trim", "is shortened")]
    [InlineData("Kick off the second half of the great final", "wrap", "loses its last lines")]
    [InlineData("Halbzeitpause", "wrap", "breaks inside a word")]
    [InlineData("Перерывище", "wrap", "breaks inside a word")]
    [InlineData("Goal \U0004ABCD", "", "has no letters")]
    [InlineData("Kick off", "hang", "lies outside its Border")]
    [InlineData("Common/Ok", "", "is a raw term")]
    [InlineData("{[NAME]}", "", "has an unfilled parameter")]
    public void A_spoilt_text_is_found(string text, string manner, string? fault)
    {
        // The manner picks one deviation from a plain, left-aligned line: wrapping, trimming, or a
        // margin of -40 that pulls the text over the left edge of its Border.
        var block = new TextBlock
        {
            Text = text,
            FontSize = 40,
            TextWrapping = manner == "wrap" ? TextWrapping.Wrap : TextWrapping.NoWrap,
            TextTrimming = manner == "trim" ? TextTrimming.CharacterEllipsis : TextTrimming.None,
            HorizontalAlignment = HorizontalAlignment.Left,
            Margin = new Thickness(manner == "hang" ? -40 : 0, 0, 0, 0),
        };
        var window = new Window { Content = new Border { Width = 200, Height = 120, Background = Brushes.Navy, Child = block } };
        window.Show();
        // SingleOrDefault also demands that a spoilt text is reported once: two findings for one
        // block would throw.
        var found = Proofreader.Read([block], []).SingleOrDefault();
        window.Close();

        if (fault == null) Assert.Null(found);
        else Assert.Contains(fault, found);
    }

    /// <summary>
    /// The misspelt field is the point of this query: the harness must report it by name.
    /// </summary>
    sealed class MisspeltQuery() : BackendQuery<UserDetails>("user.userDetails", "query { user { userDetails { usernmae } } }");
}
