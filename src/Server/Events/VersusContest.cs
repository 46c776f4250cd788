using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Events;

/// <summary>A player's way through a versus event: he joins a side, his tokens count for it and for his track, and the end brings his prize.</summary>
sealed class VersusContest(World world, EventCalendar calendar, VersusScores scores, RewardGiver rewards, TimeProvider clock) : ITracks, ICatchUp, IListener<BundleClaimed>
{
    VersusRules Rules => world.Events.Versus;

    public static VersusEntry? EntryOf(Player player, VersusWeek week) => player.Events.Versus.Find(entry => entry.Week == week.Number);

    /// <summary>He has joined it or a later one. A clock that was set back doesn't bring it back.</summary>
    public static bool IsBehind(Player player, VersusWeek week) => player.Events.Versus.Exists(joined => joined.Week >= week.Number);

    /// <summary>Who is on this side already stays there, and gets nothing new.</summary>
    /// <returns>The id of the bundle that welcomes him; empty when he has claimed it.</returns>
    public string Join(Player player, VersusWeek week, int side)
    {
        var welcome = BundleKind.Loose($"{week.Id}/welcome");
        if (EntryOf(player, week) is { IsSettled: false } entry)
            return entry.Side == side ? player.Bundles.Find(bundle => bundle.Source == welcome)?.Id ?? "" : throw new Refusal("You have chosen your side.", "side_chosen");
        if (IsBehind(player, week))
            throw NotOpen();
        player.Events.Versus.RemoveAll(joined => joined.IsClaimed);
        player.Events.Versus.Add(new(week.Number, side));
        return rewards.Promise(player, BundleKind.TrackTask, welcome, new Reward(RewardKind.EventTokens, $"{Rules.Tokens.Join}")).Id;
    }

    public static Refusal NotOpen() => new("This event isn't open.", "event_not_open");

    /// <summary>His entry in the event that runs.</summary>
    public VersusEntry? Running(Player player, DateTimeOffset now) => calendar.Versus(now) is { } week && EntryOf(player, week) is { IsSettled: false } entry ? entry : null;

    public IEnumerable<object> Of(Player player, string type) =>
        type == "DUELO_EVENT" && calendar.Versus(clock.GetUtcNow()) is { } week ? [TrackOf(week).Answer(player, EntryOf(player, week)?.Points ?? 0, "EventTokens")] : [];

    public void Hear(Transaction transaction, BundleClaimed claim)
    {
        var player = claim.Player;
        if (claim.Bundle.Kind == BundleKind.VersusEvent && player.Events.Versus.Find(entry => calendar.Week(entry.Week).Id == claim.Bundle.Source) is { } ended)
            ended.IsClaimed = true;
        var tokens = claim.Given.Where(given => given.Reward.Kind == RewardKind.EventTokens).Sum(given => given.Amount);
        if (tokens > 0 && Running(player, transaction.Now) is { } running)
        {
            Count(player, running, tokens);
            scores.Write(player, running);
        }
    }

    public bool IsDue(Player player, DateTimeOffset now) => Unsettled(player, now).Any();

    public void CatchUp(Transaction transaction, Player player)
    {
        foreach (var entry in Unsettled(player, transaction.Now))
        {
            var week = calendar.Week(entry.Week);
            // what he has won and not claimed yet still counts on his track; the sides' race ended without it
            Count(player, entry, RewardGiver.TakeBack(player, RewardKind.EventTokens));
            entry.IsSettled = true;
            LoosenSteps(player, TrackOf(week));
            rewards.Promise(player, BundleKind.VersusEvent, week.Id,
                scores.Winner(week) == entry.Side ? [new(RewardKind.Pack, week.Edition.Sides[entry.Side].Pack), .. Rules.Winner] : Rules.Loser);
        }
    }

    IEnumerable<VersusEntry> Unsettled(Player player, DateTimeOffset now) => player.Events.Versus.Where(entry => !entry.IsSettled && now >= calendar.Week(entry.Week).End);

    Track TrackOf(VersusWeek week) => new(week.Edition.Track, Rules.Track);

    void Count(Player player, VersusEntry entry, int tokens)
    {
        var track = TrackOf(calendar.Week(entry.Week));
        foreach (var step in track.Crossed(entry.Points, entry.Points + tokens))
            rewards.Promise(player, BundleKind.TrackTask, track.IdOf(step), step.Reward);
        entry.Points += tokens;
    }

    /// <summary>The track is gone with its event; what he has reached on it is still his.</summary>
    static void LoosenSteps(Player player, Track track)
    {
        foreach (var step in track.Steps)
            if (player.Bundles.FindIndex(bundle => bundle.Source == track.IdOf(step)) is >= 0 and var place)
                player.Bundles[place] = player.Bundles[place] with { Source = BundleKind.Loose(track.IdOf(step)) };
    }
}
