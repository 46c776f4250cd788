/*
 * Supplies what sets the second half apart from its base class: substitutions are sent beforehand
 * unless the match is scripted, and the end leads to PostMatch.
 */
using Velmora.Game.Cards;
using Velmora.Game.Framework;

namespace Velmora.Game.Matches;

public sealed class SecondHalfGameState : BaseHalfGameState
{
    [Inject] readonly CardInspectorService _inspector = null!;

    protected override bool IsSecondHalfTime => true;

    protected override Task InitializeHalfTimeData()
    {
        if (!Match.IsScripted) return Match.SendSubstitutions();
        Match.InitializeFtueSecondHalfTimeData();
        return Task.CompletedTask;
    }

    protected override async Task SwitchGameStateOnTransitionFinished(CancellationToken token)
    {
        Sounds.Post("AUE_MATCH_EVENT_ENDOFMATCH");
        await GoTo(EGameState.PostMatch, token);
        // Runs only after GoTo has completed; if that throws, the injured list stays and the match
        // isn't marked completed.
        _inspector.ClearInjuredDuringMatchList();
        Match.SetMatchCompleted();
    }

    protected override Task OnUnloadAsync(CancellationToken token) => Views.UnloadViewAsync(EViewKey.Scoreboard, token: token);
}
