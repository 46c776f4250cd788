/*
 * Hands on CurrentlyInSeason from the league service, read at each call.
 */
using Velmora.Game.Leagues;

namespace Velmora.Game.Tutorial;

public sealed class InLeagueSeasonRequirement : FtueRequirement
{
    [Inject] readonly LeagueService _leagues = null!;

    public override bool IsMet() => _leagues.CurrentlyInSeason;
}
