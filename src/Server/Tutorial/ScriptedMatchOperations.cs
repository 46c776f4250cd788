/*
 * Answers the client's request for the classic tutorial's matches and records which of them a
 * player has finished. Script picks whose cards to use and has Match turn each scripted match into
 * squads, goals and narration. Match lets Goal choose the cards behind each goal and Entry
 * describe the opponent's places. Complete stands apart: it looks the match up by its id, notes it
 * in the player's progress and counts the score from the same script.
 */
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Neighbours;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Squads;
using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Tutorial;

/// <summary>The matches of the classic tutorial. The client plays them by itself, and nothing is won in them.</summary>
sealed class ScriptedMatchOperations(World world, Texts texts, Neighbourhood neighbours, Tokens tokens) : IOperations
{
    public sealed record MatchInput(string FtueMatchId);

    const string Home = "HOME", Away = "AWAY";

    /// <summary>The player's own cards score. Who isn't signed in gets the script of a made-up club. Nobody gets a token here: that is the sign-in's work.</summary>
    [Query("user.initFtue", Anyone = true)]
    public object Script(Transaction transaction, IHeaderDictionary headers, string userLanguage = "en")
    {
        // Without a player behind the header, the first neighbour stands in. His cards and
        // division squad go through Match like a real player's, so he needs a filled eleven too.
        var player = tokens.PlayerOf(headers.Authorization) is { } id ? transaction.Player(id) : neighbours.All[0];
        return new
        {
            token = "",
            ftueData = new
            {
                ftueUserId = player.Id,
                profile = new { username = player.Name, profilePicUrl = Gallery.Avatar(player.Id) },
                club = SquadAnswers.Club(player.Club),
                matches = world.Tutorial.Matches.Select(match => Match(match, player, userLanguage)).ToList(),
            },
        };
    }

    [Mutation("matches.completeFtueMatch")]
    public object Complete(Player player, MatchInput input)
    {
        // An unknown id is refused before anything is noted. The ids are kept in a set, so
        // finishing a match twice adds nothing and gets the same answer.
        var match = Array.Find(world.Tutorial.Matches, match => match.Id == input.FtueMatchId) ?? throw new Refusal("There is no such match.");
        player.Tutorial.Matches.Add(match.Id);
        // The client sends no score. Of three scripted goals with two for the home side, the
        // answer is 2 to 1.
        var own = match.Goals.Count(goal => goal.Home);
        return new { ftueMatch = new { ftueMatchId = match.Id, ftueUserSide = Home, homeScore = own, awayScore = match.Goals.Length - own } };
    }

    object Match(ScriptedMatch match, Player player, string language)
    {
        // Single throws unless exactly one eleven, and below one club, has the id, so the content
        // has to keep these ids unique.
        var opponent = world.Opponents.Single(eleven => eleven.Id == match.Opponent);
        var club = world.Clubs.Single(club => club.Id == opponent.Club);
        // The dice are made from the match's id alone and serve the opponent's cards first, then
        // the commentator.
        var dice = new Dice(match.Id);
        var cards = neighbours.Cards(opponent, dice);
        var roster = Squad.Line(cards, Neighbourhood.Areas);
        // Covers both sides, since goals name scorers, helpers and keepers of either. The keys are
        // card ids, and one that occurs twice would throw here.
        var footballers = cards.Concat(player.Cards).ToDictionary(card => card.Id, card => world.Footballer(card.Footballer));
        var commentator = new Commentator(texts, language, id => footballers[id].Last, [], dice);
        // Places without a card are dropped, because Goal takes a card from whichever place it
        // picks and needs at least one place on each side.
        var own = player.DivisionSquad().Roster.FindAll(place => place.Card is not null);
        if (own.Count == 0)
            throw new Refusal("Your eleven is empty.");
        // The list is finished before the narration starts, because each entry looks back at it:
        // the second goal is told with one earlier goal and shows the score after two.
        List<Moment> goals = [.. match.Goals.Select(goal => Goal(goal, own, roster))];
        return new
        {
            ftueMatchId = match.Id,
            ftueUserSide = Home,
            opponentClub = SquadAnswers.Club(new($"{club.Id}", club.Art) { Name = club.Name }),
            opponentProfile = new { username = match.Coach, profilePicUrl = Gallery.Avatar(match.Coach) },
            opponentSquad = new { roster = roster.Select(place => Entry(place, footballers[place.Card!])) },
            narrativeData = goals.Select((goal, i) => new
            {
                assistIds = new[] { goal.Shot!.Assist },
                narrativeBeats = commentator.Tell(goal, goals[..i]),
                contender = goal.Home ? Home : Away,
                minute = goal.Minute,
                @event = "GOAL",
                footballerId = goal.Card,
                outcome = Score.After(goals[..(i + 1)]),
            }).ToList(),
        };
    }

    /// <summary>Where nobody stands in the scorer's area, the foremost card scores.</summary>
    static Moment Goal(ScriptedGoal goal, List<SquadPlace> home, List<SquadPlace> away)
    {
        var (own, other) = goal.Home ? (home, away) : (away, home);
        // Foremost means latest in Lanes.Areas. An area that isn't in that list gets -1 and sorts
        // to the end.
        var fromTheFront = own.OrderByDescending(place => Array.IndexOf(Lanes.Areas, place.Area)).ToList();
        var scorer = own.Find(place => place.Area == goal.Area) ?? fromTheFront[0];
        // The assist goes to the foremost place other than the scorer's. If there is no other, the
        // scorer is named as his own helper.
        var mate = fromTheFront.Find(place => place != scorer) ?? scorer;
        // An eleven without a card in goal lets its first place stand as keeper, so the moment
        // still names an opponent.
        var keeper = other.Find(place => place.Area == "GK") ?? other[0];
        return new(goal.Minute, MomentKind.Goal, goal.Home, scorer.Card!, keeper.Card!, new(0, 0, mate.Card!, HasBonus: false));
    }

    /// <summary>
    /// The footballerId here is the id of the card, the same that the narration gives for a scorer,
    /// so the two can be matched.
    /// </summary>
    object Entry(SquadPlace place, Footballer footballer)
    {
        // Stats come from the footballer alone; the card's level plays no part.
        var stats = CardRules.Plain(footballer);
        return new
        {
            name = footballer.Name,
            footballerId = place.Card,
            positionalLane = Lanes.Of(place.Area),
            pitchArea = place.Area,
            attack = stats.Attack,
            defense = stats.Defense,
            possession = stats.Possession,
            pressing = stats.Pressing,
            rating = stats.OverallRating,
            countryCode = footballer.Country,
            country = world.Countries[footballer.Country],
            edition = world.Editions[footballer.Edition].Wire,
            template = footballer.Edition,
            rarity = footballer.Rarity,
            pitchAreaRelativeCoords = new { x = place.X, y = place.Y },
            headshotSource = CardAnswers.Headshot(footballer),
        };
    }
}
