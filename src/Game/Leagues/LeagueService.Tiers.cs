using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Climbing a tier, beginning a season, and what a free kick can win.</summary>
public sealed partial class LeagueService
{
    /// <summary>A boost's id is its place in the list.</summary>
    public IReadOnlyList<LeagueStatBoosts> LeagueFreeKickStatBoosts { get; private set; } = [];

    /// <summary>Climbs in the selected league. The new tier's id, or -1.</summary>
    public async Task<int> UpgradeLeagueTier()
    {
        if (CurrentLeague is not { } league || ExpectProgression(league.Id) is not { CurrentTier: var left } progression) return -1;
        var account = _account;
        // its last match may have earned the free kick
        if (progression.IsOutdated) await RefreshProgressionInTurn(league.Id);
        var answer = await TakeMissedFreeKick(progression) ? await _queries.Send(new UpgradeLeagueTierQuery(league.Id)) : null;
        if (account != _account) return -1;
        // the climb holds even when the requests that follow fail
        if (answer?.Data is { CurrentTier: { } reached } standing) TakeStanding(progression, standing, reached);
        await Task.WhenAll(FetchUnlockedLeagues(), RefreshProgress());
        if (account != _account) return -1;

        // when only the answer was lost, the list of leagues tells of the climb
        var tier = GetCurrentTierConfigForLeague(league.Id, isUnlocked: true);
        var hasClimbed = tier != null && tier.Id != left;
        if (!_player.GetFtueCompletionStatus()) _bus.Publish(new FtueTierUpgradeEvent(hasClimbed));
        if (!hasClimbed)
        {
            TinyLog.Error("Failed to upgrade league tier, query response is null");
            return -1;
        }
        await Arrive(league, tier!, left);
        return tier!.Id;

        async Task RefreshProgress()
        {
            await RefreshProgressionInTurn(league.Id);
            await FetchRewardTracks();
        }
    }

    /// <summary>Begins a new season in the league's present tier.</summary>
    public async Task TryRestartLeagueTier(int leagueId)
    {
        var account = _account;
        var answer = await _queries.Send(new RestartLeagueTierQuery(leagueId));
        if (account != _account) return;
        if (!answer.IsReached) TinyLog.Error("Failed to Restart league tier, query response is null");
        else if (answer.Errors is [var error, ..]) TinyLog.Error("Failed to Restart league tier: " + error.Text);
        else if (answer.Data == null) TinyLog.Error("Failed to Restart league tier: something is wrong in query response");
        else RestartLeagueTier(answer.Data);
    }

    /// <summary>What the season's free kick wins is the player's before he takes it.</summary>
    public async Task<BackendAnswer<List<Bundle>>> DrawFreeKick(int leagueId)
    {
        var answer = await _queries.Send(new GetFreeKickInterruptionRewardQuery(leagueId));
        if (answer.Data is { } won) _rewards.KeepUnseen(RewardUtils.GetRewardData(won));
        return answer;
    }

    /// <summary>A match has earned it, and was cut off before its end. The season's summary tells what it has won.</summary>
    /// <returns>False when no answer has come: the season must not end yet.</returns>
    async Task<bool> TakeMissedFreeKick(LeagueProgression progression)
    {
        if (!_player.Experiments.LeaguesFreeKickEnabled || progression.ShootingDrill is not { IsOpen: true } drill || progression.TotalPoints < drill.TargetPoints) return true;
        var answer = await DrawFreeKick(progression.Id);
        Detached.Run(_player.RefreshCardsAndWallet);
        return answer.IsReached;
    }

    /// <summary>The player sees the summary of the league's last season.</summary>
    public Task AcknowledgeSeason(int leagueId)
    {
        GetLeagueProgression(leagueId)?.EndedSeason = null;
        return QueryManager.Quietly(() => _queries.Send(new AcknowledgeSeasonQuery(leagueId)));
    }

    public SeasonStatBoost? FindFreeKickBoost(int? id) =>
        LeagueFreeKickStatBoosts.ElementAtOrDefault(id ?? -1) is { } boost ? new(boost.Attack, boost.Defense, boost.Possession, boost.Pressing) : null;

    public async Task GetFreeKickLeagueStatBoosts()
    {
        if ((await _queries.Send(new GetFreeKickLeagueStatBoostsQuery())).Data is { Count: > 0 } boosts) LeagueFreeKickStatBoosts = boosts;
        else TinyLog.Error("Something went wrong when getting the free kick league stat boosts on BE");
    }

    /// <summary>The new tier boosts other traits, and other leagues may have waited for the one that was left.</summary>
    async Task Arrive(LeagueConfig league, LeagueTierConfig tier, int leftTierId)
    {
        await _player.RefreshPlayerSquad();
        _bus.Publish(new UpdateTopBarStats(_player.GetSquadTeamStats(), _player.GetPlayerTotalActiveTraitsCount(), UpdateStamina: false));
        _bus.Publish(new LeagueUpgradeTierAnalyticEvent(league.Name, tier.TierNumber, GetCurrentLeaguePoints()));
        foreach (var waiting in GetAllLeaguesIdWithUpgradeRequirementOfSpecificLeague(leftTierId)) await RefreshProgressionInTurn(waiting);
        _bus.Publish(new LeagueUpgraded());
        if (CurrentLeague == league) SelectLeague(SelectedRegionId, league.Id, tier.Id, fromUpgrade: true);
    }

    void RestartLeagueTier(UserLeague league)
    {
        if (_player.RegisterPlayedSeason() is { } seasons) _notifications.NewSeasonPlayedValidation(seasons);
        if (ExpectProgression(league.LeagueId) is not { } progression) return;
        if (league.TierStatuses == null)
        {
            TinyLog.Error($"Tier statuses for league '{league.LeagueId}' not found");
            return;
        }
        progression.UnlockedTiers.Clear();
        progression.CompletedTiers.Clear();
        progression.AddTierStatuses(league.TierStatuses);
        if (league.CurrentTier is { } tier) progression.TakeSeason(league, tier);
        else TinyLog.Error($"Current Tier for league '{league.LeagueId}' not found");
    }
}
