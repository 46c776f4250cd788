/*
 * Answers a player's requests about a stored match: its summary, the substitutions that end half
 * time, and the XP report. Each loads the match through MatchStore.Get, which refuses one that
 * isn't the player's. Only HalfTimeActions changes it: Referee.Finish plays it to its end in
 * memory, and the save that follows keeps the result. Summary shapes the reply for both the query
 * and the mutation, with the player as the home side.
 */
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;

namespace Velmora.Server.Matches;

/// <summary>What a player can ask of a match of his without a socket.</summary>
sealed class MatchOperations(World world, CardRules cards, MatchStore matches, Referee referee) : IOperations
{
    public sealed record SwapInput(string OutFootballerId, string InFootballerId);
    public sealed record HalfTimeInput(string MatchId, SwapInput[] Substitutions);

    [Query("matches.shortMatch")]
    public object State(Player player, string matchId) => Summary(player, matches.Get(player, matchId));

    [Mutation("matches.htActions")]
    public object HalfTimeActions(Transaction transaction, Player player, HalfTimeInput input)
    {
        var match = matches.Get(player, input.MatchId);
        // Null entries in the list are dropped by OfType. When the match is already over, through
        // the socket or an earlier request, Finish returns at once and the reply shows the result
        // as it stands.
        referee.Finish(transaction, player, match, input.Substitutions.OfType<SwapInput>().Select(swap => new Swap(swap.OutFootballerId, swap.InFootballerId)));
        // Finish leaves storing to its caller; without this line the second half would be lost.
        matches.Save(match);
        return Summary(player, match);
    }

    [Query("matches.matchXpDistributions")]
    public object Xp(Player player, string matchId)
    {
        // The report is read as it was stored with the match, while the limits and level
        // requirements below come from the current content.
        var report = matches.Get(player, matchId).Xp ?? throw new Refusal("This match isn't over yet.");
        return new
        {
            matchId,
            totalTeamBaseXpEarnings = report.Base,
            matchHighlights = report.Highlights.Select(highlight => new { highlightName = highlight.Name, amount = highlight.Amount }),
            cards = report.Cards.Select(card => new
            {
                cardId = card.Card,
                level = card.Level,
                xp = card.Xp,
                maxXp = cards.MaxXp,
                dailyMaxXp = world.Upgrades.DailyXp,
                // XP is never taken back, so every level counts from 0
                xpRequirements = world.Upgrades.Levels.Select(level => new { level = level.Level, minXp = 0, maxXp = cards.After(level.Level).Xp }),
                earnings = new { baseXp = card.Earned, starPlayer = card.Star },
            }),
        };
    }

    static object Summary(Player player, Match match)
    {
        // Both sides' cards are listed, told apart by homeTeam.
        object Booked(MomentKind kind) => match.Moments.Where(moment => moment.Kind == kind)
            .Select(moment => new { footballerId = moment.Card, homeTeam = moment.Home, time = $"{moment.Minute}" });
        // Kept in the order of the moments, since the running score below is counted from the
        // goals up to and including each one: the third goal (i = 2) is scored from goals[..3]. A
        // goal must have a Shot, or building its entry throws.
        var goals = match.Moments.FindAll(moment => moment.Kind == MomentKind.Goal);
        return new
        {
            matchId = match.Id,
            homeUsername = player.Name,
            awayUsername = match.Opponent.Name,
            homeSquadName = match.SquadName,
            awaySquadName = match.Opponent.Club.Name,
            homeSquadId = match.SquadId,
            awaySquadId = match.Opponent.Squad.Id,
            scores = goals.Select((goal, i) => new
            {
                footballerId = goal.Card,
                assistIds = new[] { goal.Shot!.Assist },
                homeScore = $"{Score.After(goals[..(i + 1)]).Home}",
                awayScore = $"{Score.After(goals[..(i + 1)]).Away}",
                homeTeam = goal.Home,
                time = $"{goal.Minute}",
            }),
            redCards = Booked(MomentKind.RedCard),
            yellowCards = Booked(MomentKind.YellowCard),
        };
    }
}
