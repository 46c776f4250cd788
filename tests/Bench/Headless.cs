using Avalonia;
using Avalonia.Headless;

namespace Velmora.Tests;

/// <summary>Journeys inside the bench.</summary>
static class Headless
{
    static readonly HeadlessUnitTestSession Session = HeadlessUnitTestSession.StartNew(typeof(Headless));

    /// <summary>Draws on a thread of its own, as the real program does.</summary>
    public static AppBuilder BuildAvaloniaApp()
    {
        JourneyApp.SetLengths(real: false);
        return AppBuilder.Configure<GameApp>().UseSkia().UseHarfBuzz().WithInterFont()
            .UseHeadless(new AvaloniaHeadlessPlatformOptions { UseHeadlessDrawing = false, ShouldRenderOnUIThread = false });
    }

    public static Task Play(Func<Task> journey) => Session.Dispatch(async () =>
    {
        await journey();
        return true;
    }, CancellationToken.None);

    /// <summary>A new player in this folder. The next start of the game takes him home.</summary>
    public static Task SignIn(string folder) => Play(async () =>
    {
        await using var player = Journey.Start(folder);
        // a club of today is greeted by no offer
        player.Clock.Turn(DateTimeOffset.UtcNow - player.Now);
        await player.SignIn();
    });

    /// <summary>A player who has been here today: he has answered, joined and claimed all that would greet him before home.</summary>
    public static Task BecomeRegular(string folder) => Play(async () =>
    {
        await using var player = Journey.Start(folder, prepare: server => server.Switches.Streak = true);
        player.Clock.Turn(DateTimeOffset.UtcNow - player.Now);
        await player.ArriveAtStreak();
        await player.ClaimStreak();
        var (switches, preferences) = (player.Server!.Switches, player.Get<PreferenceStore>());
        var (versus, shop) = (player.Get<VersusEventService>(), player.Get<ShopService>());
        switches.Events = switches.TwoTeamOffers = true;
        await player.While(versus.GetLatest());
        if (versus.HasActiveEvent) await player.While(versus.ChooseTeam(versus.GetActiveEvent()!.VersusEventTeams[0].TeamId, TeamSide.Left));
        await player.While(shop.GetLatest(forceUpdate: true));
        preferences.Set(PickOneBundleView.LastShownKey, shop.LatestPickOneBundleResponse?.Event?.EventId ?? "");
        preferences.Set(ConsentService.AnswersKey, "{}");
    });
}
