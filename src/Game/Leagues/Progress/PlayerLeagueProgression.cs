using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class PlayerLeagueProgression
{
    public LastPlayedLeague? LastPlayedLeague { get; set; }

    /// <summary>One for each league that has been fetched.</summary>
    public List<LeagueProgression> LeagueProgressions { get; } = [];
}
