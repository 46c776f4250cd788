using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Neighbours;
using Velmora.Server.Players;
using Velmora.Server.Squads;
using Velmora.Server.Storage;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Matches;

/// <summary>Finds whom a player meets: another player's saved eleven of about his strength, or else a neighbour's.</summary>
sealed class Opponents(Database data, MatchStore matches, Neighbourhood neighbours, TeamRating rating) : IListener<SquadChanged>
{
    /// <summary>In points of overall.</summary>
    const int Near = 3;

    /// <summary>How many of the nearest the dice choose from.</summary>
    const int Choices = 12;

    readonly Lazy<(Player Neighbour, int Overall)[]> _neighbours = new(() => [.. neighbours.All.Select(neighbour => (neighbour, Overall(rating, neighbour)))]);

    /// <summary>Never the one of his last match.</summary>
    public Rival For(Transaction transaction, Player player, Dice dice)
    {
        var (overall, last) = (Enter(player), matches.Latest(player)?.Opponent.Id);
        var others = data
            .All("select player from elevens where overall between $overall - $near and $overall + $near and player not in ($self, $last) order by abs(overall - $overall) limit $choices",
                row => row.GetString(0), ("$overall", overall), ("$near", Near), ("$self", player.Id), ("$last", last ?? ""), ("$choices", Choices))
            .Select(transaction.Peek).OfType<Player>()
            .Where(other => SquadRules.IsComplete(Lineup(other)) && Math.Abs(Overall(rating, other) - overall) <= Near).ToList();
        return Rival.Of(dice.Pick(others.Count > 0 ? others : NearestNeighbours(overall, last)));
    }

    /// <summary>The squads that a player may look at: his own, the one that he has met last, and the neighbours'.</summary>
    public (Player Owner, Squad Squad) Visible(Player player, string squadId)
    {
        bool Owns(Player owner) => owner.Squads.Exists(squad => squad.Id == squadId);
        var owner = Owns(player) ? player
            : matches.Latest(player)?.Opponent.AsPlayer() is { } rival && Owns(rival) ? rival
            : neighbours.All.FirstOrDefault(Owns) ?? throw new Refusal("You have no such squad.");
        return (owner, owner.Squads.First(squad => squad.Id == squadId));
    }

    public void Hear(Transaction transaction, SquadChanged activity) => Enter(activity.Player);

    /// <summary>From now on others can meet his eleven.</summary>
    /// <returns>Its overall.</returns>
    int Enter(Player player)
    {
        var overall = Overall(rating, player);
        data.Run("replace into elevens values ($player, $overall)", ("$player", player.Id), ("$overall", overall));
        return overall;
    }

    List<Player> NearestNeighbours(int overall, string? last) =>
        [.. _neighbours.Value.Where(n => n.Neighbour.Id != last).OrderBy(n => Math.Abs(n.Overall - overall)).Take(Choices).Select(n => n.Neighbour)];

    static int Overall(TeamRating rating, Player player) => rating.Of(Lineup(player)).Fresh.OverallRating;

    static Placed[] Lineup(Player player) => SquadRules.Lineup(player, player.DivisionSquad().Roster);
}
