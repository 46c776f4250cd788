using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Leagues;

/// <summary>The ladder, and a player's way up on it.</summary>
sealed class LeagueOperations(World world, Seasons seasons, Demands demands, LadderAnswers ladder, LeagueAnswers answers) : IOperations
{
    public sealed record EntryInput(string UserLeagueId);
    public sealed record LeagueInput(int LeagueId);

    [Query("init.leagues")]
    public object Ladder() => world.Ladder.Regions.Select(ladder.Region);

    [Query("init.leagueStatBoosts")]
    public object Boosts() => world.Ladder.FreeKick.Boosts.Select((boost, id) => new { id, name = $"boost-{id}", boost.Attack, boost.Defense, boost.Possession, boost.Pressing });

    [Query("leagues.unlockedUserLeagues")]
    public object Open(Player player) => new { leagues = player.Leagues.Select(entry => new { userLeagueId = entry.Id, leagueId = entry.League, currentTierId = entry.Tier }) };

    [Query("leagues.userLeague")]
    public object Progress(Player player, EntryInput input) => answers.Progress(player, player.Leagues.Find(entry => entry.Id == input.UserLeagueId) ?? throw NotOpen());

    /// <summary>A season that has matches left goes on: none can be thrown away, and asking twice does no harm.</summary>
    [Mutation("leagues.restartLeagueTier")]
    public object Restart(Transaction transaction, Player player, LeagueInput input)
    {
        var (entry, league) = (Find(player, input.LeagueId), world.League(input.LeagueId));
        if (entry.Season.IsOver)
            entry.Begin(seasons.Draw(player, league, league.Tier(entry.Tier), transaction.Now));
        return answers.Progress(player, entry);
    }

    /// <summary>What is left of the running season ends with the tier. The boost that its free kick has won comes along.</summary>
    [Mutation("leagues.upgradeLeagueTier")]
    public object Climb(Transaction transaction, Player player, LeagueInput input)
    {
        var (entry, league) = (Find(player, input.LeagueId), world.League(input.LeagueId));
        if (demands.ToClimb(player, entry).Exists(demand => !demand.IsMet))
            throw new Refusal("The next tier asks for more.", "requirements_unmet");
        var (next, boost) = (league.After(league.Tier(entry.Tier))!, entry.Season.IsOver ? null : entry.Season.Boost);
        entry.Begin(seasons.Draw(player, league, next, transaction.Now));
        (entry.Tier, entry.Best, entry.Season.Boost) = (next.Id, 0, boost);
        transaction.Announce(new TierClimbed(player, league, next));
        return answers.Progress(player, entry);
    }

    /// <summary>The client shows what the last season has brought. The next may not have begun yet.</summary>
    [Mutation("leagues.acknowledgeSeason")]
    public object Acknowledge(Player player, LeagueInput input)
    {
        var entry = Find(player, input.LeagueId);
        entry.Ended = null;
        return entry.Season.IsTold = entry.Season.IsOver;
    }

    public static PlayerLeague Find(Player player, int league) => player.Leagues.Find(entry => entry.League == league) ?? throw NotOpen();

    static Refusal NotOpen() => new("This league isn't open to you.", "league_locked");
}
