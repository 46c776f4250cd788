using Velmora.Server.Boards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Leagues;
using Velmora.Server.Matches;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Debugging;

/// <summary>Progress for the asking. Without <see cref="GameServerOptions.Developer"/> the endpoint knows nothing of the group "debug".</summary>
sealed class DebugOperations(World world, Progress progress, LeagueTracks tracks, RewardGiver rewards, PartnerEvents events, MatchStore matches) : IOperations
{
    public sealed record ClubInput(int SupportersCount);
    public sealed record TrackInput(int Points, int RewardTrackId);
    public sealed record RewindInput(int Hours);
    public sealed record EventInput(int EventId);

    /// <summary>Leaves room for what the player wins afterwards, and keeps dates in the calendar.</summary>
    const int Most = 10_000_000;

    /// <summary>By the numbers that clients have for them. 0 is whichever comes next.</summary>
    static readonly string?[] Activities =
        [null, "WIN_LEAGUE_MATCH", "PLACE_CARD_IN_COLLECTION", "REDEEM_CARD_PACK", "UPGRADE_CARD", "BUY_ANY_ITEM", "BUY_APLAYER", "WIN_ANY_MATCH", "WIN_DIVISION_MATCH"];

    /// <summary>The status is the tutorial's: not completed.</summary>
    [Mutation("debug.resetFtueStatus")]
    public object ResetTutorial(Player player)
    {
        (player.FtueCompleted, player.Tutorial) = (false, new());
        player.Shop.Taken.Clear();
        // he enters its league anew, and on the same day draws the very matches that he has played
        matches.Forget(player);
        player.Leagues.RemoveAll(entry => entry.League == League.Tutorial);
        player.Squads.RemoveAll(squad => squad.League == League.Tutorial);
        return new { status = player.FtueCompleted };
    }

    /// <summary>Levels that the club falls below pay again when it reaches them.</summary>
    [Mutation("debug.resetClubProgression")]
    public object SetSupporters(Player player, ClubInput input)
    {
        player.Supporters = Checked(input.SupportersCount);
        var level = progress.ClubLevel(player.Supporters);
        for (; player.RewardedLevel > level; player.RewardedLevel--)
            TakeBack(player, BundleKind.ClubLevel, $"{player.RewardedLevel - 1}");
        return new { status = true };
    }

    /// <summary>Its status is false for a league that the player hasn't entered.</summary>
    [Mutation("debug.resetRewardTrackProgress")]
    public object SetPrestige(Player player, TrackInput input)
    {
        var league = world.Leagues.FirstOrDefault(league => league.TrackId == input.RewardTrackId) ?? throw new Refusal("There is no such track.");
        var (track, points) = (tracks.Prestige(league), Checked(input.Points));
        if (player.Leagues.Find(entry => entry.League == league.Id) is not { } entry)
            return new { status = false };
        foreach (var step in track.Crossed(points, entry.Prestige))
            TakeBack(player, BundleKind.TrackTask, track.IdOf(step));
        foreach (var step in track.Crossed(entry.Prestige, points))
            rewards.Promise(player, BundleKind.TrackTask, track.IdOf(step), step.Reward);
        entry.Prestige = points;
        return new { status = true };
    }

    /// <summary>A streak knows only days: it goes back by the midnights that lie in these hours.</summary>
    [Mutation("debug.rewindLastLoginStreakClaim")]
    public bool RewindStreak(Transaction transaction, Player player, RewindInput input)
    {
        var hours = Checked(input.Hours);
        player.Streak = player.Streak with { ReachedOn = Math.Max(0, player.Streak.ReachedOn - (hours + 23 - transaction.Now.UtcDateTime.Hour) / 24), CameOn = 0 };
        return true;
    }

    /// <summary>For all players of the server.</summary>
    [Mutation("debug.startNewRotatingEvent")]
    public bool StartEvent(Transaction transaction, EventInput input)
    {
        events.SkipTo(input.EventId >= 0 && input.EventId < Activities.Length ? Activities[input.EventId] : throw new Refusal("There is no such event."), transaction.Now);
        return true;
    }

    static int Checked(int amount) => amount is >= 0 and <= Most ? amount : throw new Refusal($"An amount lies between 0 and {Most}.");

    static void TakeBack(Player player, string kind, string source) => player.Bundles.RemoveAll(bundle => bundle.Kind == kind && bundle.Source == source);
}
