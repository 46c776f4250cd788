using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using static Velmora.Server.Leagues.LeagueOperations;

namespace Velmora.Server.Leagues;

/// <summary>What happens between a season's matches: the answer to a tactic, and the free kick.</summary>
sealed class InterruptionOperations(World world, LeagueAnswers leagues, LeagueClubs clubs, RewardGiver rewards, RewardAnswers answers, SecretDice chance) : IOperations
{
    public sealed record TacticInput(int LeagueId, int MatchNumber, string TacticName);

    [Mutation("leagues.choosePlayerTactic")]
    public object ChooseTactic(Player player, TacticInput input)
    {
        var season = Find(player, input.LeagueId).Season;
        var window = season.Tactics.Find(window => window.Match == input.MatchNumber && window.Match == season.Played && window.Player is null)
            ?? throw new Refusal("No tactic can be chosen now.", "tactic_not_due");
        var tactic = leagues.TacticsOf(player).FirstOrDefault(tactic => tactic.Name == input.TacticName)
            ?? throw new Refusal("This tactic isn't offered to you.", "tactic_not_offered");
        if (tactic.Currency is { } currency && !player.Pay(new(tactic.Price, currency)))
            throw new Refusal("You can't pay for this tactic.", "insufficient_funds");
        return window.Player = tactic.Name;
    }

    /// <summary>Clients ask for them after they have taken the free kick.</summary>
    [Query("leagues.shootingDrillSlots")]
    public object FreeKickSlots(Player player, LeagueInput input)
    {
        var entry = Find(player, input.LeagueId);
        var club = clubs.Get(entry.FreeKickAgainst ?? entry.Season.Matches[0].Opponent).Club;
        return new
        {
            opponentUsername = club.Name,
            opponentCrestUrl = Gallery.Crest(club.Crest),
            // after a last match the next season has begun by now
            slots = Corners(entry, isOver: entry.Season.IsOver || entry.Season.FreeKick is null).Select(prize => new { reward = RewardAnswers.Promised(prize.Kind, prize.Value) }),
        };
    }

    [Mutation("leagues.pickShootingDrillReward")]
    public object TakeFreeKick(Transaction transaction, Player player, LeagueInput input)
    {
        var (entry, table) = (Find(player, input.LeagueId), world.Ladder.FreeKick);
        var season = entry.Season;
        if (season.FreeKick is not null || season.Points < table.FromPoints[world.League(entry.League).Tier(entry.Tier).Number])
            throw new Refusal("No free kick is due.", "free_kick_not_due");
        var prize = chance.For(player).Pick(Corners(entry, season.IsOver));
        var bundle = season.FreeKick = rewards.Promise(player, BundleKind.FreeKick, entry.Id, prize).Id;
        entry.FreeKickAgainst = season.Matches.FindLast(match => match.Score is not null)?.Opponent;
        var given = season.Prize = rewards.Redeem(transaction, player, bundle).Single();
        if (prize.Kind == RewardKind.LeagueBoost)
        {
            // it is the season's, and ends with its last match
            player.Unlocks.Remove(given.Reward);
            season.Boost = int.Parse(prize.Value);
        }
        return new { redeemedRewards = new[] { answers.Redeemed(player, bundle, given) } };
    }

    /// <summary>Each is as likely as the next. One whose prize can't be won now holds another.</summary>
    Reward[] Corners(PlayerLeague entry, bool isOver)
    {
        var (prizes, open) = (world.Ladder.FreeKick.Prizes, Array.FindAll(world.Ladder.FreeKick.Prizes, prize => CanBeWon(prize.Kind, entry, isOver)));
        return [.. prizes.Select((_, corner) => open[corner % open.Length])];
    }

    /// <summary>
    /// After the last match a boost would lift nothing, and where he has brought one along from the tier below, another would only take its place.
    /// And a newcomer's first pack must be that of his first season: its card is the star of the guide's lesson.
    /// </summary>
    bool CanBeWon(string kind, PlayerLeague entry, bool isOver) => kind switch
    {
        RewardKind.LeagueBoost => !isOver && (entry.Season.Boost is null || entry.Season.Prize?.Reward.Kind == kind),
        RewardKind.Pack => entry.Tier != world.League(League.Tutorial).Tiers[0].Id,
        _ => true,
    };
}
