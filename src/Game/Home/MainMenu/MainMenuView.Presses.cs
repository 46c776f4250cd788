/*
 * Wires the main menu's buttons to their targets. OnInjected attaches the handlers, and most of
 * them end in Go, which publishes a GameStateChangeEvent on the bus instead of switching the page
 * itself. The league button does more: it makes sure of the league's progression and selects the
 * league before it goes. OnSquad has no button here and serves the cards that ShowCards sets up.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Social;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>Where the buttons lead.</summary>
public partial class MainMenuView
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly NetworkSettings _network = null!;
    [Inject] readonly DesktopService _desktop = null!;

    protected override void OnInjected()
    {
        FriendsReferralPanel.Toast = FriendsToast;
        // Chat shows only if there is an address, which is what allows the null-forgiving use of
        // it in the click handler.
        Chat.IsVisible = !string.IsNullOrEmpty(_network.ChatServerUrl);
        Chat.Click += (_, _) => Detached.Run(() => _desktop.OpenExternalUrl(_network.ChatServerUrl!));
        Play.Click += (_, _) => OnMatch();
        PlayLeague.Click += (_, _) => Detached.Run(OnLeagueSkipWorldMap);
        Divisions.Click += (_, _) => OnDivision();
        Club.Click += (_, _) => OnClubProgression();
        Leaderboard.Click += (_, _) => OnLeaderboard();
        Leagues.Click += (_, _) => OnLeague();
        Explore.Click += (_, _) => OnExplore();
        EmptyOffer.Click += (_, _) => OnShop();
        TalentScoutEventPanel.ScoutEvent.Click += (_, _) => OnTalentScout();
    }

    void OnSquad() => Go(EGameState.Squad);

    void OnMatch() => Go(EGameState.Squad);

    void OnTalentScout() => Go(EGameState.TalentScout);

    void OnShop() => Go(EGameState.Shop);

    void OnLeague() => Go(EGameState.QuickMatch);

    void OnExplore() => Go(EGameState.Explore);

    void OnDivision()
    {
        // Set before the change is published, so that whoever handles the event finds the entry
        // point already in place.
        _player.LastSquadEntryPoint = ESquadEntryPoint.Division;
        Go(EGameState.Division);
    }

    void OnClubProgression()
    {
        Go(EGameState.ClubProgression);
        _bus.Publish(new ClubProgressionViewOpenedAnalyticEvent("Nav Menu"));
    }

    void OnLeaderboard() => Detached.Run(() => _views.ShowViewAsync(EViewKey.Leaderboard, new LeaderboardInfo(ELeaderboardType.WEEKLY_LEAGUE_POINTS)));

    /// <summary>Straight into the league that was played last.</summary>
    async Task OnLeagueSkipWorldMap()
    {
        // Does nothing while the menu isn't ready or when no league has been played yet.
        if (!ReadyToPlay || _leagues.LastPlayedLeague is not { } last) return;
        // Taken before the wait and checked after it, so a menu that was closed during the refresh
        // no longer pulls the player into a league.
        var closing = CloseCancellationToken;
        // The server is asked only if the progression isn't at hand. Should it still be missing
        // afterwards, the tier stored with the last league is used below.
        if (_leagues.GetLeagueProgression(last.LeagueId) == null)
            await PlayLeague.WhileBusy(() => _leagues.RefreshSpecificLeagueProgressions(_leagues.GetUserLeagueIdByLeagueId(last.LeagueId)));
        if (closing.IsCancellationRequested) return;
        (_player.LastSquadEntryPoint, _leagues.SkipWorldMap) = (ESquadEntryPoint.MainMenu, true);
        // the stored tier is behind when the game broke off right after a climb
        _leagues.SelectLeague(last.RegionId, last.LeagueId, _leagues.GetLeagueProgression(last.LeagueId)?.CurrentTier ?? last.TierId);
        // Comes last, once the entry point, SkipWorldMap and the selected league are all set for
        // the page that opens.
        Go(EGameState.QuickMatch);
    }

    void Go(EGameState state) => _bus.Publish(new GameStateChangeEvent(state));
}
