using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Squads;

namespace Velmora.Server.Leagues;

/// <summary>Enters a player into the leagues that are open to him: the tutorial's or the first, and all whose key he has claimed.</summary>
sealed class LeagueEntries(World world, Seasons seasons, TeamRating rating) : ICatchUp
{
    public bool IsDue(Player player, DateTimeOffset now) => Waiting(player).Any() || OutgrownSquad(player) is not null;

    public void CatchUp(Transaction transaction, Player player)
    {
        foreach (var league in Waiting(player).ToList())
            Enter(transaction, player, league);
        // its league can't be entered any more, and must not keep cards from being sold or swapped
        if (OutgrownSquad(player) is { } outgrown)
            outgrown.Roster = [.. outgrown.Roster.Select(place => place with { Card = null })];
    }

    static Squad? TutorialSquad(Player player) => player.Squads.Find(squad => squad.League == League.Tutorial && squad.Roster.Exists(place => place.Card is not null));

    Squad? OutgrownSquad(Player player) => TutorialSquad(player) is { } squad && !IsOpen(player, world.League(League.Tutorial)) ? squad : null;

    IEnumerable<League> Waiting(Player player) => world.Leagues.Where(league => !player.Leagues.Exists(entry => entry.League == league.Id) && IsOpen(player, league));

    bool IsOpen(Player player, League league) =>
        league.Id == (player.FtueCompleted || !world.HasTutorial ? League.First : League.Tutorial) || player.HasUnlocked(RewardKind.League, league.Id);

    /// <summary>A league's squad begins as the strongest of the player's elevens. Who comes from the tutorial brings his eleven along.</summary>
    void Enter(Transaction transaction, Player player, League league)
    {
        if (league.Id == League.First && TutorialSquad(player) is { } trained)
            player.DivisionSquad().Roster = [.. trained.Roster];
        var squad = new Squad { Id = Guid.NewGuid().ToString(), Name = player.Club.Name, Created = transaction.Now, Updated = transaction.Now, League = league.Id };
        squad.Roster = [.. player.Squads.MaxBy(one => rating.Of(SquadRules.Lineup(player, one.Roster)).Fresh.OverallRating)!.Roster];
        player.Squads.Add(squad);
        player.Leagues.Add(new()
        {
            Id = Guid.NewGuid().ToString(),
            League = league.Id,
            Squad = squad.Id,
            Tier = league.Tiers[0].Id,
            Season = seasons.Draw(player, league, league.Tiers[0], transaction.Now),
        });
        transaction.Announce(new LeagueOpened(player, league));
    }
}
