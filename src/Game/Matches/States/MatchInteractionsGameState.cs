using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.UI;

namespace Velmora.Game.Matches;

/// <summary>The player says how he wants to go on after half time.</summary>
public sealed class MatchInteractionsGameState : MatchStepGameState
{
    [Inject] readonly BarsService _bars = null!;

    protected override async Task Play(CancellationToken token)
    {
        // no tab leads out of a match
        _bars.TabBarVisibility.Borrow(false).AddTo(Subscriptions);
        var view = await Show<MatchInteractionsView>(EViewKey.MatchInteractions, token);
        view.OnBackToMatch = () => Detached.Run(() => GoTo(EGameState.SecondHalf, token));
    }
}
