using Avalonia.Headless;

namespace Velmora.Tests;

/// <summary>Journeys inside the bench.</summary>
static class Headless
{
    static readonly HeadlessUnitTestSession Session = HeadlessUnitTestSession.StartNew(typeof(JourneyApp));

    public static Task Play(Func<Task> journey) => Session.Dispatch(async () =>
    {
        await journey();
        return true;
    }, CancellationToken.None);

    /// <summary>A new player in this folder. The next start of the game takes him home.</summary>
    public static Task SignIn(string folder) => Play(async () =>
    {
        await using var player = StartToday(folder);
        await player.SignIn();
    });

    /// <summary>A player who has been here today: he has answered, joined and claimed all that would greet him before home.</summary>
    public static Task BecomeRegular(string folder) => Play(async () =>
    {
        await using (var newcomer = StartToday(folder, server => server.Switches.Streak = true))
        {
            await newcomer.ArriveAtStreak();
            await newcomer.ClaimStreak();
            newcomer.Get<PreferenceStore>().Set(ConsentService.AnswersKey, "{}");
        }
        await using var player = StartToday(folder, server => server.Switches.Events = true);
        await player.Until(() => player.Seen<HomeScreen>().Any(home => home.ReadyToPlay) || player.Seen<OnBoardingView>().Any(), "be greeted");
        var versus = player.Get<VersusEventService>();
        await player.While(versus.GetLatest());
        if (versus.GetActiveEvent() is { } running) await player.While(versus.ChooseTeam(running.VersusEventTeams[0].TeamId, TeamSide.Left));
    });

    /// <summary>A club of today is greeted by no offer.</summary>
    static Journey StartToday(string folder, Action<Server.GameServer>? prepare = null)
    {
        var player = Journey.Start(folder, prepare: prepare);
        player.Clock.Turn(DateTimeOffset.UtcNow - player.Now);
        return player;
    }
}
