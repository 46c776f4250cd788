/*
 * Has the league service set the last played league, and completes when that task has ended.
 */
using Velmora.Game.Leagues;

namespace Velmora.Game.Tutorial;

public sealed class SetLastPlayedLeagueToDefault : BaseFtueAction
{
    [Inject] readonly LeagueService _leagues = null!;

    protected override void StartInternal() => CompleteAfter(_ => _leagues.SetLastPlayedLeagueAfterFtue());
}
