/*
 * Supplies what is particular to the first half: local data for a scripted match, the analytics
 * event at kick-off, and a half-time banner before the squad screen.
 */
using Velmora.Game.Framework;
using Velmora.Game.MatchScreens;
using Velmora.Game.Squad;

namespace Velmora.Game.Matches;

public sealed class FirstHalfGameState : BaseHalfGameState
{
    [Inject] readonly SquadService _squad = null!;

    protected override bool IsSecondHalfTime => false;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        await base.OnLoadAsync(token);
        await Views.PreloadViewAsync(EViewKey.HalfTimeQuick, token);
    }

    protected override Task InitializeHalfTimeData()
    {
        // Any other match has nothing to prepare, so the base goes straight on to wait for the
        // feed.
        if (Match.IsScripted) Match.InitializeFtueFirstHalfTimeData();
        return Task.CompletedTask;
    }

    protected override void OnKickedOff() => Bus.Publish(new MatchStartedAnalyticEvent(_squad.GetSquadOverall(), _squad.GetSquadStamina(Player.DivisionSquadId)));

    protected override async Task SwitchGameStateOnTransitionFinished(CancellationToken token)
    {
        if (Views.TryGetView(EViewKey.Scoreboard, out var scoreboard)) scoreboard.IsVisible = false;
        var banner = await Show<HalfTimeQuickView>(EViewKey.HalfTimeQuick, token);
        // The next state is requested only after the banner's animation, since leaving earlier
        // would cut it short.
        await Frames.Until(() => banner.IsAnimFinished, token);
        await GoTo(EGameState.HalfTime, token);
    }
}
