using Velmora.Server;

namespace Velmora.Tests;

// Events. A journey begins a day and a half before the end of a versus week; two more follow, then a stage event. Its server has none unless "prepare" says so.
public sealed partial class Journey
{
    /// <summary>For "prepare": home leads to the choice of a side.</summary>
    public static void InVersusWeek(GameServer server) => server.Switches.Events = true;

    /// <summary>For "prepare": the journey begins eight days and a half before the end of a stage event.</summary>
    public static void InStageEvent(GameServer server)
    {
        server.Switches.Events = true;
        ((HandClock)server.Get<TimeProvider>()).Turn(TimeSpan.FromDays(21));
    }

    public VersusEventService Versus => Get<VersusEventService>();

    /// <summary>Hears the event's story, if it is told, until the sides can be chosen.</summary>
    public Task ReachChoiceOfSide() => Until(() =>
    {
        if (Seen<OnBoardingView>().Any()) Key(Avalonia.Input.Key.Enter);
        return CanPress("ChooseLeft") && !Seen<OnBoardingView>().Any();
    }, "come to the choice of a side");

    /// <summary>Ends on the event's screen.</summary>
    public async Task JoinSide(TeamSide side)
    {
        await ReachChoiceOfSide();
        await Press($"Choose{side}");
        await Press("Join");
        await Until(() => CanPress("PlayMatch"), "be on a side");
    }

    /// <summary>Signs in during a versus week, and ends at home.</summary>
    public async Task SignInOnSide(TeamSide side)
    {
        await SignIn();
        await JoinSide(side);
        await Press("Close");
        await SeeHome();
    }

    /// <summary>Only the game hears of this stage event; the server's calendar stays as it is.</summary>
    public async Task<StageEventAsset> PretendStageEvent(TimeSpan left)
    {
        Line.Answer("seasonalEvents", new { data = new { init = new { seasonalEvents = new[] { new { eventId = "stage", eventName = "cwc_2025", startDate = Now.AddDays(-1), endDate = Now + left } } } } });
        await While(Get<StageEventService>().FetchActiveStageEvent());
        Assert.True(Get<StageEventService>().TryGetCurrentStageEventData(out var stage));
        return stage;
    }
}
