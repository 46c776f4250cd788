using Velmora.Server.Leagues;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public sealed partial class Journey
{
    public LeagueService Leagues => Get<LeagueService>();

    /// <summary>Waits until the game knows the ladder and the league that was played last.</summary>
    public Task KnowLeagues() => Until(() => Leagues.LeagueConfigFetched, "know the leagues");

    /// <summary>Goes from home into an open league, as home's buttons do.</summary>
    /// <param name="knowsStory">Without it the league's story comes first.</param>
    public async Task EnterLeague(int league = 0, EQuickMatchRedirect? redirect = null, bool knowsStory = true)
    {
        await KnowLeagues();
        if (knowsStory) Get<PreferenceStore>().Set($"ONBOARDING_LEAGUE_{league}", 0);
        Leagues.Config.TryFindRegionConfig(league, out var region);
        Leagues.SelectLeague(region!.Id, league, Leagues.GetCurrentTierIdForLeague(league, isUnlocked: true));
        (Leagues.SkipWorldMap, Leagues.QuickMatchGameStateInfo) = (true, redirect is { } way ? new(way) : null);
        _ = Go(EGameState.QuickMatch);
    }

    /// <summary>On the server the player has claimed this league's key. The game hears of it when it next asks.</summary>
    public Task OpenLeague(int league) => Change(club => club.Unlocks.Add(new($"league-{league}", RewardKind.League, $"{league}")));

    /// <summary>On the server the player wins points in a league's season, without a match. What they reach waits for him.</summary>
    public Task ScoreInLeague(int league, int points) => Change(club => Server!.Get<LeagueTracks>().Score(club, LeagueOperations.Find(club, league), points));
}
