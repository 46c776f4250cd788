using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The result: it enters the season's record, and what it has brought flies where it belongs.</summary>
public partial class QuickMatchView
{
    const double MinimumDelayAfterMatch = 0.75, DelayAfterMatch = 1.5;
    const int MostThatFly = 10;

    /// <summary>In the top bar.</summary>
    static readonly Point ClubCrestPlace = new(116, 98);

    async Task ShowResult()
    {
        _skipResult = LeaguesCheats.SpeedRunLeagueMatches;
        await WaitForServer(_xpClaim);
        await PlayResult(_season.MatchResult);
        Hand.Show(false);
        if (!_skipResult) await Task.WhenAll(_frames.Delay(MinimumDelayAfterMatch, _token), WaitForSkippableDuration(DelayAfterMatch));
    }

    async Task PlayResult(EMatchResult result)
    {
        var gains = Count(result);
        HideDialog();
        ShowMatchesLeft(_seasonData.CurrentMatchIndex + 1);
        Scoreboard.ShowFullTime();
        SkipHint.IsVisible = false;
        Detached.Run(() => Course.Leave(_reel));
        Announce(result);
        if (result != EMatchResult.Lost)
        {
            _bars.TopBarState.Value = BarsState.QuickMatchResult;
            ShowStageCurrency(true);
        }

        var (line, state) = _config.GetResultLocalizationTerm(_season.GetMatchEvents(), result, _seasonData.CurrentMatchIndex + 1, Random.Shared);
        var clip = Result.Show(state, line, gains, _reel, gainsShown: () => LetFly(gains, state));
        if (_skipResult) _reel.Skip();
        await clip.WaitAsync(_token);
        await Track.UpdateRewardTrack(result).WaitAsync(_token);
        if (_visit.IsLastMatch) await Track.GiveFinalRewards().WaitAsync(_token);
        _bars.TopBarVisibility.Value = true;
    }

    int Paid(string kind) => _currentMatchRewards.Find(reward => reward.RewardKind == kind)?.RewardValue.Value ?? 0;

    /// <summary>Enters what a match has brought in the season's record.</summary>
    MatchGains Count(EMatchResult result)
    {
        var gains = new MatchGains(
            PointsFor(result), _season.MatchXpEarnings, Paid(RewardKinds.Coins), Paid(RewardKinds.Supporters), HasActiveEvent ? Paid(RewardKinds.EventTokens) : 0);
        if (result == EMatchResult.Win) _seasonData.Wins++;
        else if (result == EMatchResult.Draw) _seasonData.Draws++;
        else _seasonData.Losses++;
        _seasonData.Points += gains.Points;
        _seasonData.RewardedCoins += gains.Coins;
        _seasonData.RewardedClubSupporterPoints += gains.Supporters;
        _seasonData.RewardedDueloTokens += gains.EventTokens;
        // by the last match the progression is the next season's
        if (!_visit.IsLastMatch) LeagueService.SetCurrentSeasonProgression(_visit.Progression, _seasonData.Points, _seasonData.Wins, _seasonData.Losses, _seasonData.Draws);
        return gains;
    }

    void Announce(EMatchResult result)
    {
        var (sound, haptic) = result switch
        {
            EMatchResult.Win => ("AUE_QUICKMATCH_VICTORY", "hap_quickMatch_victory"),
            EMatchResult.Draw => ("AUE_QUICKMATCH_DRAW", "hap_quickMatch_draw"),
            _ => ("AUE_QUICKMATCH_LOSS", "hap_quickMatch_loss"),
        };
        _sounds.Post(sound);
        _haptics.PlayHaptic(haptic);
    }

    /// <summary>After a loss, and for a player in a hurry, only the wallet is brought up to date.</summary>
    void LetFly(MatchGains gains, ResultStateValue state)
    {
        var flies = !_skipResult && state != ResultStateValue.Loss;
        // the balance also holds what the track is about to give
        Detached.Run(() => _player.RefreshPlayerWallet(flies && gains.Coins > 0 ? Result.CoinsChip.MiddleIn(this) : null, currencyType: CurrencyType.COINS, gain: gains.Coins));
        if (Paid(RewardKinds.StageCurrency) > 0) Detached.Run(() => _player.RefreshPlayerWallet(currencyType: CurrencyType.WORLD_STAGE_CURRENCY));
        if (!flies) return;
        var light = Bursts.Light with { Life = 1 / _reel.Speed };
        Particles.Play(light with { Count = 10 * gains.Points, Size = 84 }, Result.PointsChip.MiddleIn(this), Track.MiddleIn(this));
        if (gains.Supporters > 0) Send(Art.Currency.Supporters, gains.Supporters, Result.SupportersChip, ClubCrestPlace);
        if (gains.EventTokens > 0 && TopBar is { } bar)
            Send(_versus.TeamSide == TeamSide.Left ? Art.Currency.BlueTokens : Art.Currency.RedTokens, gains.EventTokens, Result.TokensChip, bar.CurrentEventPnl.MiddleIn(this));
        if (state is ResultStateValue.BigVictory or ResultStateValue.Turnaround) Crowd.Play(Bursts.Confetti with { Colors = _visuals.CrowdGradient }, Result.Banner.MiddleIn(this));
    }

    void Send(Art.Currency currency, int amount, Visual chip, Point goal) =>
        Particles.Play(Bursts.Of(currency) with { Count = Math.Min(amount, MostThatFly), Life = 1 / _reel.Speed }, chip.MiddleIn(this), goal);

    /// <summary>Only in the league of a running stage event.</summary>
    void ShowStageCurrency(bool isShown)
    {
        if (!_stage.IsOfLeague(_leagues.CurrentLeague?.CountryCode)) return;
        _bars.TopBarWalletContentState.Value = _bars.TopBarWalletContentState.Value with
        {
            TopBarWalletState = isShown ? TopBarWalletState.Shop : TopBarWalletState.Default,
            ShowWorldStageCurrency = isShown,
        };
    }
}
