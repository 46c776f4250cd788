using Velmora.Game.Backend;

namespace Velmora.Game.Tutorial;

/// <summary>Notes at the server which of the tutorial's seasons comes. The later steps hang on it, so a failure stops this one.</summary>
public sealed class SetCurrentFtueMatch : BaseFtueAction
{
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required int CurrentMatch { get; init; }

    protected override void StartInternal() => Run(async token =>
    {
        var isStored = await _clientState.UpdateClientGameState(state => state.FtueCurrentMatch = CurrentMatch);
        token.ThrowIfCancellationRequested();
        if (isStored) _tutorial.SetCurrentSeason(CurrentMatch);
        if (isStored) Complete();
        else Fail();
    });
}
