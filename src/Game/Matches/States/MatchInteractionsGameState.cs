using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;

namespace Velmora.Game.Matches;

/// <summary>The player says how he wants to go on after half time.</summary>
public sealed class MatchInteractionsGameState : MatchStepGameState
{
    protected override async Task Play(CancellationToken token)
    {
        var view = await Show<MatchInteractionsView>(EViewKey.MatchInteractions, token);
        view.OnBackToMatch = () => Detached.Run(() => GoTo(EGameState.SecondHalf, token));
    }
}
