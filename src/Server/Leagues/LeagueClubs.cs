/*
 * Builds an opposing eleven when it is first asked for and keeps it under its id while this object
 * lives. Eleven answers clients from the same Rival that Get gives to other code, such as the free
 * kick's.
 */
using System.Collections.Concurrent;
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Neighbours;
using Velmora.Server.Players;
using Velmora.Server.Squads;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Leagues;

/// <summary>The elevens that seasons are played against. They follow from the world's data and are the same for all.</summary>
sealed class LeagueClubs(World world, Neighbourhood neighbourhood, TeamRating rating, CardAnswers cards) : IOperations
{
    public sealed record TeamInput(string TeamId);

    /// <summary>
    /// Two requests at once may both run Make, but only one result is kept and returned to both. An
    /// unknown id throws inside the factory, so nothing is stored for it.
    /// </summary>
    readonly ConcurrentDictionary<string, Rival> _made = [];

    [Query("leagues.opponentSquad")]
    public object Eleven(TeamInput input)
    {
        var rival = Get(input.TeamId);
        return new
        {
            id = rival.Id,
            name = rival.Name,
            teamOvr = rating.Of(rival.Lineup()).Fresh.OverallRating,
            roster = rival.Cards.Select(card => new { footballerId = card.Id, card = cards.Card(rival.AsPlayer(), card) }),
            squadClubInfo = SquadAnswers.Club(rival.Club),
        };
    }

    public Rival Get(string id) => _made.GetOrAdd(id, _ => Make(Array.Find(world.Opponents, eleven => eleven.Id == id) ?? throw new Refusal("There is no such eleven.")));

    Rival Make(Opponent eleven)
    {
        var club = world.Clubs.Single(club => club.Id == eleven.Club);
        // The dice are seeded with the eleven's id, so changing this text would change the draw.
        // The squad's dates stay default for a like reason: nothing depends on when it is made.
        var owned = neighbourhood.Cards(eleven, new Dice($"opponent/{eleven.Id}"));
        var squad = new Squad { Id = eleven.Id, Name = club.Name, Created = default, Updated = default, Roster = Squad.Line(owned, Neighbourhood.Areas) };
        return new(eleven.Id, club.Name, new($"{club.Id}", club.Art) { Name = club.Name }, DivisionPoints: 0, squad, owned);
    }
}
