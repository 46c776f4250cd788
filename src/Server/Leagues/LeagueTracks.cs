using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Leagues;

/// <summary>A tier's track counts the points of one season, a league's prestige track those of all.</summary>
sealed class LeagueTracks(World world, RewardGiver rewards) : ITracks, IListener<LeagueOpened>
{
    public const string SeasonPoints = "SeasonPoints";

    public Track Season(League league, Tier tier) => Filled($"season-{tier.Id}", world.Ladder.SeasonTracks[league.SeasonTrack(tier)], league, league.After(tier));

    public Track Prestige(League league) => Filled($"league-{league.Id}", world.Ladder.PrestigeTracks[league.Prestige], league, next: null);

    /// <summary>What a prestige track gives for no points waits from the league's first day on.</summary>
    public void Hear(Transaction transaction, LeagueOpened opened)
    {
        var prestige = Prestige(opened.League);
        foreach (var step in prestige.Gifts)
            rewards.Promise(opened.Player, BundleKind.TrackTask, prestige.IdOf(step), step.Reward);
    }

    /// <summary>Counts points on both tracks, and lets the steps that they cross wait for the player. A tier's key is won only once.</summary>
    public void Score(Player player, PlayerLeague entry, int points)
    {
        var league = world.League(entry.League);
        var (season, prestige) = (Season(league, league.Tier(entry.Tier)), Prestige(league));
        foreach (var step in season.Crossed(entry.Season.Points, entry.Season.Points + points))
            if (step.Reward.Kind != RewardKind.LeagueTier || step.Points > entry.Best)
                rewards.Promise(player, BundleKind.TrackTask, season.IdOf(step), step.Reward);
        foreach (var step in entry.Season.IsOver ? season.Gifts : [])
            if (step.Reward.Kind != RewardKind.LeagueTier || !player.HasUnlocked(RewardKind.LeagueTier, league.After(league.Tier(entry.Tier))!.Id))
                rewards.Promise(player, BundleKind.TrackTask, season.IdOf(step), step.Reward);
        foreach (var step in prestige.Crossed(entry.Prestige, entry.Prestige + points))
            rewards.Promise(player, BundleKind.TrackTask, prestige.IdOf(step), step.Reward);
        entry.Season.Points += points;
        entry.Prestige += points;
        entry.Best = Math.Max(entry.Best, entry.Season.Points);
    }

    public IEnumerable<object> Of(Player player, string type) =>
        from league in world.Leagues
        let entry = player.Leagues.Find(entry => entry.League == league.Id)
        from track in type switch
        {
            "SEASON_REWARDS" => Seasons(player, league, entry),
            "LEAGUE_REWARDS" => [Prestige(league).Answer(player, entry?.Prestige ?? 0, "LeaguePoints")],
            _ => [],
        }
        select track;

    /// <summary>Only that of the tier in which the player plays, or will play first, and that of a lower one whose last season he hasn't looked back at.</summary>
    IEnumerable<object> Seasons(Player player, League league, PlayerLeague? entry)
    {
        yield return Season(league, league.Tier(entry?.Tier ?? league.Tiers[0].Id)).Answer(player, entry?.Season.Points ?? 0, SeasonPoints);
        if (entry?.Ended is { } ended && ended.Tier != entry.Tier)
            yield return Season(league, league.Tier(ended.Tier)).Answer(player, ended.Season.Points, SeasonPoints);
    }

    /// <summary>With the league's own pack, and the key to the next tier if there is one.</summary>
    static Track Filled(string name, TrackStep[] steps, League league, Tier? next) => new(name,
    [
        .. from step in steps
           let isKey = step.Reward.Kind == RewardKind.LeagueTier
           where !isKey || next is not null
           select step with { Reward = step.Reward with { Value = isKey ? $"{next!.Id}" : step.Reward.Value.Replace("{pack}", league.Pack) } },
    ]);
}
