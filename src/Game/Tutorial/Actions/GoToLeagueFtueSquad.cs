using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>To the league that the player played last, past the world map.</summary>
public sealed class GoToLeagueFtueSquad : BaseFtueAction
{
    const double SecondsBetweenTries = 2;

    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly BarsService _bars = null!;

    public required EGameState GoToState { get; init; }

    protected override void StartInternal() => CompleteAfter(async token =>
    {
        await WaitForLeagues(token);
        _leagues.SetCurrentLeagueSelectedAsFtue();
        await _states.SetStateAsync(GoToState);
        token.ThrowIfCancellationRequested();
        // a state that could not be entered has led back
        if (_states.CurrentStateRp.CurrentValue == GoToState) _bars.TabBarVisibility.Value = false;
        else Fail();
    });

    /// <summary>Home asks for them only once.</summary>
    async Task WaitForLeagues(CancellationToken token)
    {
        while (true)
        {
            await Frames.Until(() => !_leagues.ConfigFetchInProgress, token);
            if (_leagues.LeagueConfigFetched) return;
            await Frames.Delay(SecondsBetweenTries, token);
            await _leagues.FetchLeagueConfigs();
        }
    }
}
