using Autofac;
using Velmora.Server.Matches;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

// The road of a league's season. Arrange decides its matches.
public sealed partial class Journey
{
    public QuickMatchService Season => Get<QuickMatchService>();

    /// <summary>The running season of the selected league, as the server has it.</summary>
    public Velmora.Server.Leagues.Season StoredSeason => Stored.Leagues.Single(entry => entry.League == Leagues.SelectedLeagueId).Season;

    /// <summary>A match is on its way: time stands still for it as for any other answer.</summary>
    bool AwaitsSeasonMatch => !_hasEnded && GameStateUtils.VelmoraGameStateService?.CurrentState is QuickMatchGameState { IsLoaded: true }
        && _run.Scope!.Resolve<IViewService>().TryGetView(EViewKey.QuickMatchExperience, out var screen) && screen.IsOpen
        && Season.IsFetching && Server!.Switches.Match.SeasonStream switch
        {
            StreamEnding.NeverOpened => false,
            StreamEnding.Stalled => !Season.WebSocketHasOpened,
            StreamEnding.LeftOpen => !Season.AllDataReceived,
            _ => true,
        };

    /// <summary>On the server so many matches of a league's season are lost already, and it has these points all the same. The game hears of it.</summary>
    public async Task SkipToMatch(int played, int points = 0, int league = 0)
    {
        await KnowLeagues();
        await Change(club =>
        {
            var entry = club.Leagues.Single(entry => entry.League == league);
            foreach (var match in entry.Season.Matches[..played]) match.Score = new(0, 1);
            (entry.Season.Points, entry.Best) = (points, Math.Max(entry.Best, points));
        });
        await While(Leagues.RefreshSpecificLeagueProgressions(Leagues.GetUserLeagueIdByLeagueId(league)));
    }

    /// <summary>From home straight into the league's season.</summary>
    public async Task<QuickMatchView> PlaySeason(int league = 0)
    {
        await EnterLeague(league, EQuickMatchRedirect.PlayOrResumeSeason);
        return await Find<QuickMatchView>(screen => screen.IsOpen);
    }

    public async Task<QuickMatchView> SeeKickOff(int league = 0)
    {
        var screen = await PlaySeason(league);
        await Until(() => screen.CurrentState == QuickMatchView.State.Match, "see the kick-off");
        return screen;
    }

    /// <summary>After a season that broke off: what its matches have left waiting is claimed.</summary>
    public async Task BePaidAtHome()
    {
        await HurryUntil(() => Seen<HomeView>().Any() && !Seen<RewardsPopupView>().Any() && !Stored.Bundles.Exists(bundle => bundle.Kind == BundleKind.Match), "be paid at home");
        await SeeHome();
    }

    /// <summary>Presses through matches and packs. Decisions are left to the journey.</summary>
    public async Task HurrySeasonUntil(Func<bool> condition, string aim)
    {
        var frame = 0;
        await Until(() =>
        {
            if (++frame % 6 != 0) return false;
            if (condition()) return true;
            if (Seen<RewardsPopupView>().Any() || Seen<ShortMatchExperienceSkipAreaButton>().Any(area => area.IsEnabled)) Key(Avalonia.Input.Key.Enter);
            return false;
        }, aim, seconds: 300);
    }
}
