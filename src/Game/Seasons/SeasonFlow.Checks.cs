using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Seasons;

/// <summary>What the player gets and decides between two matches.</summary>
public sealed partial class SeasonFlow
{
    Task<BackendAnswer<List<Bundle>>>? _freeKickRequest;
    bool _hasAskedAboutStamina;

    async Task RunChecks()
    {
        await CheckForFreeKick();
        if (_player.Experiments.InjuryEnabled) await CheckForInjury();
        if (_player.Experiments.StaminaEnabled && !IsLeaving) await CheckForLowStamina();
        // who changes his eleven first is asked when he comes back
        if (!IsLeaving) await CheckForNewTactics();
    }

    bool IsFreeKickDue(int comingPoints = 0) => Visit.IsFreeKickDue(_record.Points + comingPoints);

    Task<BackendAnswer<List<Bundle>>> RequestFreeKick() => _leagues.DrawFreeKick(_leagues.SelectedLeagueId);

    /// <summary>One whose prize was asked for is taken. One that the server doesn't grant is asked for again after the next match.</summary>
    async Task CheckForFreeKick()
    {
        if (_freeKickRequest == null && !IsFreeKickDue()) return;
        var answer = await WaitFor(_freeKickRequest ??= RequestFreeKick());
        _freeKickRequest = null;
        if (answer is not { Data: [var prize, ..] won, Errors.Count: <= 1 }) return;
        Visit.IsFreeKickOpen = false;
        _stored.SetFreeKick(_record.LeagueId, _record.FreeKick = RewardUtils.GetRewardData(won));

        var corners = await WaitFor(FetchCorners());
        if (corners != null) await screen.TakeFreeKick(corners, won, Visit.Drill!.TargetPoints);
        else _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        // the tutorial waits for the season's own pack, not for this one
        IsPaused = false;
        // the prize is the player's, also when its goal couldn't be set up
        if (prize.Kind == RewardKinds.LeagueBoost)
        {
            Visit.Boost = _leagues.FindFreeKickBoost(prize.Value.StatBoostId);
            TellTopBar();
        }
        else if (prize.Kind != RewardKinds.CardPack) Detached.Run(() => _player.RefreshPlayerWallet(currencyType: DataUtil.CurrencyFilterToCurrencyType(prize.Kind), includeTokens: true));
        else if (corners == null) Detached.Run(_player.RefreshPlayerReserve);
    }

    async Task<ShootingDrillSlots?> FetchCorners()
    {
        var corners = _queries.Send(new GetFreeKickInterruptionSlotsQuery(_leagues.SelectedLeagueId));
        if (_leagues.LeagueFreeKickStatBoosts.Count == 0) await _leagues.GetFreeKickLeagueStatBoosts();
        return (await corners).Data is { Slots.Count: > 0 } found ? found : null;
    }

    async Task CheckForInjury()
    {
        UserFootballer? injured = null;
        foreach (var injury in _season.GetMatchEvents().Where(moment => moment.Type == MatchEventType.Injury))
            if (_player.GetFootballerById(injury.Footballer1Id ?? "") is { } own) _player.AddNewInjuredPlayer(injured = own);
        if (injured == null) return;
        await screen.TellInjury(injured);
        Leave();
    }

    async Task CheckForLowStamina()
    {
        if (_hasAskedAboutStamina || Visit.IsLastMatch || _player.GetPlayerSquad()?.TeamStaminaThreshold != StaminaThreshold.Low) return;
        _hasAskedAboutStamina = true;
        if (await screen.AskAboutTiredLegs()) Leave();
        else RefreshEleven();
    }

    async Task CheckForNewTactics()
    {
        foreach (var window in Visit.ComingTactics)
        {
            await screen.WaitFor(UnlockAnswers(window));
            if (await screen.AskForTactic(window) is { } taken) window.ChosenPlayerTactic = new(taken.Name, taken.NameLocaKey, taken.TeamStatModifier);
        }
    }

    /// <summary>The answers came with the season. The club may have reached the level of the paid ones since.</summary>
    async Task UnlockAnswers(OpponentTactics window)
    {
        if (window.AvailableTacticsForPlayer.Exists(answer => answer.Price != null) || !_club.HasReached(window.RequiredClubLevelForPaidTactics)) return;
        await _leagues.RefreshProgressionInTurn(Visit.Progression.Id);
        if (Visit.Progression.OpponentTactics.Find(fresh => fresh.MatchNumber == window.MatchNumber) is { } fresh)
            window.AvailableTacticsForPlayer = fresh.AvailableTacticsForPlayer;
    }
}
