/*
 * Joins a player's entry in a league with the world's tables. Progress is the way in: it resolves
 * the entry's league and tier, and the private methods shape the running season, the ended one,
 * the tactics and the next tier's targets. TacticsOf also decides what InterruptionOperations
 * accepts, so offer and choice follow one rule. Sequences are lazy and read the entry when
 * enumerated, so it must be changed before Progress is called, as Restart and Climb do.
 */
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Leagues;

/// <summary>A player's progress in a league, as clients get it.</summary>
sealed class LeagueAnswers(World world, Demands demands, LeagueTracks tracks, Progress progress, RewardAnswers rewards)
{
    /// <summary>
    /// The requirements come from the same Demands.ToClimb by which Climb refuses, so a client that
    /// sees all MET can climb. On the last tier they are a single UNMET, and the next tier's track
    /// is null. A league must belong to a region, or First throws.
    /// </summary>
    public object Progress(Player player, PlayerLeague entry)
    {
        var league = world.League(entry.League);
        var tier = league.Tier(entry.Tier);
        return new
        {
            userId = player.Id,
            leagueId = league.Id,
            squadId = entry.Squad,
            regionName = world.Ladder.Regions.First(region => region.Leagues.Contains(league)).Name,
            completed = false,
            startTime = (DateTimeOffset?)null,
            endTime = (DateTimeOffset?)null,
            currentTier = CurrentTier(player, entry, tier),
            tierStatuses = league.Tiers.Select(other => new { tierId = other.Id, tierNumber = other.Number, status = Status(player, other, tier) }),
            leagueMatches = entry.Season.Matches.Select(match => Match(player, entry, match)),
            endedSeason = entry.Ended is { } ended ? Ended(player, ended) : null,
            upgradeTierRequirements = demands.ToClimb(player, entry).Select(demand => new { requirementType = demand.Type, requirementStatus = demand.IsMet ? "MET" : "UNMET" }),
            nextTierSeasonRewardTrack = league.After(tier) is { } next ? new { seasonTargets = tracks.Season(league, next).Steps.Select(Target) } : null,
        };
    }

    /// <summary>Those that cost something are for clubs from a level on.</summary>
    public IEnumerable<Tactic> TacticsOf(Player player) =>
        world.Ladder.Tactics.Player.Where(tactic => tactic.Currency is null || progress.ClubLevel(player.Supporters) >= world.Ladder.Tactics.PaidFromLevel);

    /// <summary>
    /// For a player in tier 2, tier 1 is COMPLETED and tier 2 UNLOCKED. Tier 3 is UNLOCKED once he
    /// has its key, even while its other demands are unmet, and LOCKED before.
    /// </summary>
    static string Status(Player player, Tier tier, Tier current) =>
        tier.Number < current.Number ? "COMPLETED" : tier == current || player.HasUnlocked(RewardKind.LeagueTier, tier.Id) ? "UNLOCKED" : "LOCKED";

    /// <summary>
    /// Only matches still to be played are listed here; leagueMatches has them all. The points for
    /// a free kick are indexed by the tier's number, as in TakeFreeKick. A boost is an index into
    /// the table, where 0 is valid, so only null means none.
    /// </summary>
    object CurrentTier(Player player, PlayerLeague entry, Tier tier)
    {
        var (season, freeKick) = (entry.Season, world.Ladder.FreeKick);
        return new
        {
            tierId = tier.Id,
            tierNumber = tier.Number,
            playedMatches = season.Played,
            currentPoints = season.Points,
            bestSeasonPoints = entry.Best,
            seasonMatches = season.Matches.Where(match => match.Score is null).Select(match => match.Id),
            seasonSummary = Summary(season),
            shootingDrill = new { targetPoints = freeKick.FromPoints[tier.Number], rewardBundleId = season.FreeKick ?? "" },
            seasonStatBoost = season.Boost is { } boost ? freeKick.Boosts[boost] : null,
            opponentTactics = season.Tactics.Select(window => Tactics(player, window)),
        };
    }

    /// <summary>
    /// The ended season keeps its own tier, because the entry's may have risen since. A prize
    /// implies a bundle id: TakeFreeKick sets FreeKick before Prize.
    /// </summary>
    object Ended(Player player, EndedSeason ended) => new
    {
        tierId = ended.Tier,
        seasonSummary = Summary(ended.Season),
        freeKick = ended.Season.Prize is { } prize ? rewards.Redeemed(player, ended.Season.FreeKick!, prize) : null,
    };

    static object Summary(Season season)
    {
        // The player is always at home, so the sign of the home side's lead tells his result: 3:1
        // gives 1, a win, and 0:2 gives -1, a loss. Matches without a score count nowhere.
        int Results(int sign) => season.Matches.Count(match => match.Score is { } score && Math.Sign(score.Lead(home: true)) == sign);
        return new
        {
            wins = Results(1),
            losses = Results(-1),
            draws = Results(0),
            currentPoints = season.Points,
            coins = season.Paid.GetValueOrDefault(Currency.Coins),
            supporters = season.Paid.GetValueOrDefault(RewardKind.Supporters),
            eventTokens = season.Paid.GetValueOrDefault(RewardKind.EventTokens),
        };
    }

    /// <summary>
    /// The player's tactic stays null until he has chosen. It is looked up in the whole table, not
    /// among those offered, so it doesn't depend on his present level. The opponent's must be in
    /// its table exactly once, or Single throws.
    /// </summary>
    object Tactics(Player player, SeasonTactics window)
    {
        var table = world.Ladder.Tactics;
        return new
        {
            matchNumber = window.Match,
            impactDuration = window.Lasts,
            requiredClubLevelForPaidTactics = table.PaidFromLevel,
            chosenOpponentTactic = Tactic(table.Opponent.Single(tactic => tactic.Name == window.Opponent)),
            chosenPlayerTactic = Array.Find(table.Player, tactic => tactic.Name == window.Player) is { } chosen ? Tactic(chosen) : null,
            availableTacticsForPlayer = TacticsOf(player).Select(Tactic),
        };
    }

    /// <summary>
    /// A null currency marks a free tactic, which gets no price at all rather than a price of 0.
    /// </summary>
    static object Tactic(Tactic tactic) => new
    {
        name = tactic.Name,
        nameLocaKey = $"LeagueTactics/{tactic.Name}",
        price = tactic.Currency is { } currency ? new Cost(tactic.Price, currency) : null,
        teamStatModifier = tactic.Gives,
    };

    /// <summary>
    /// An unplayed match shows 0:0, and only completed tells it from a goalless draw. Tier and
    /// start are taken from the entry, so this fits matches of the running season only.
    /// </summary>
    static object Match(Player player, PlayerLeague entry, SeasonMatch match) => new
    {
        id = match.Id,
        userId = player.Id,
        leagueOpponentTeamId = match.Opponent,
        playerSquadId = entry.Squad,
        playerScore = match.Score?.Home ?? 0,
        opponentScore = match.Score?.Away ?? 0,
        playerIsHome = true,
        createdOn = entry.Season.Begun,
        completed = match.Score is not null,
        leagueTierId = entry.Tier,
        userLeagueId = entry.Id,
    };

    /// <summary>
    /// The step comes from LeagueTracks.Season, where the pack's placeholder and the next tier's id
    /// have already been filled in.
    /// </summary>
    static object Target(TrackStep step) => new
    {
        objectiveType = LeagueTracks.SeasonPoints,
        targetValue = step.Points,
        rewards = new[] { RewardAnswers.Promised(step.Reward.Kind, step.Reward.Value) },
    };
}
