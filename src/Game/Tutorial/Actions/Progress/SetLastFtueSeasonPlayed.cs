using Velmora.Game.Backend;

namespace Velmora.Game.Tutorial;

/// <summary>Notes at the server that the present season is over. The later steps hang on it, so a failure stops this one.</summary>
public sealed class SetLastFtueSeasonPlayed : BaseFtueAction
{
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;

    protected override void StartInternal() => Run(async token =>
    {
        var isStored = await _clientState.UpdateClientGameState(state => state.FtueLastCompletedSeason = state.FtueCurrentMatch);
        if (isStored) await _tutorial.FetchLastSeasonFinished();
        token.ThrowIfCancellationRequested();
        if (isStored) Complete();
        else Fail();
    });
}
