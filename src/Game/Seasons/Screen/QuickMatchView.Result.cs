/*
 * Shows how a match has ended and hands its gains over to the wallet, the reward track and the
 * event. ShowResult plays the clip through PlayResult, and partway through the clip LetFly sends
 * the gains on their way; the track follows once the clip is over. ClearResult then takes the
 * result off the screen and gives back the borrowed state of the top bar. The flag _skipResult
 * belongs to this part alone and starts afresh with each result, so a press during the match
 * doesn't cut the result short.
 */
using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Matches;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The result: what it has brought flies where it belongs.</summary>
public partial class QuickMatchView
{
    const double MinimumDelayAfterMatch = 0.75, DelayAfterMatch = 1.5;
    const int MostThatFly = 10;

    /// <summary>In the top bar.</summary>
    static readonly Point ClubCrestPlace = new(116, 98);

    /// <summary>The top bar shows it only for a result, and only in the league of a running stage event.</summary>
    IDisposable? _stageCurrency;

    async Task ISeasonScreen.ShowResult(EMatchResult result, MatchGains gains)
    {
        _skipResult = LeaguesCheats.SpeedRunLeagueMatches;
        await PlayResult(result, gains);
        Hand.Show(false);
        // A press at 0.3 seconds ends the pause at 0.75, one at 1 second ends it at once, and
        // without a press it lasts 1.5. If the result itself was hurried, there is no pause.
        if (!_skipResult) await Task.WhenAll(_frames.Delay(MinimumDelayAfterMatch, _token), WaitForSkippableDuration(DelayAfterMatch));
        // the keys belong to the panels now
        SkipArea.IsEnabled = false;
    }

    async Task ISeasonScreen.ClearResult()
    {
        CurrentState = State.PostMatch;
        Particles.Clear();
        _stageCurrency?.Dispose();
        await Result.Leave(_reel).WaitAsync(_token);
    }

    async Task PlayResult(EMatchResult result, MatchGains gains)
    {
        // The index still points at the match just played, so one more than it is the number of
        // matches played.
        var number = _season.CurrentSeasonData!.CurrentMatchIndex + 1;
        HideDialog();
        ShowMatchesLeft(number);
        Scoreboard.ShowFullTime();
        SkipHint.IsVisible = false;
        Detached.Run(() => Course.Leave(_reel));
        Announce(result);
        if (result != EMatchResult.Lost)
        {
            _bars.TopBarState.Value = BarsState.QuickMatchResult;
            if (_stage.IsOfLeague(_leagues.CurrentLeague?.CountryCode))
                _stageCurrency = _bars.TopBarWalletContentState.Borrow(_bars.TopBarWalletContentState.Value with { TopBarWalletState = TopBarWalletState.Shop, ShowWorldStageCurrency = true });
        }

        var (line, state) = _config.GetResultLocalizationTerm(_season.GetMatchEvents(), result, number, Random.Shared);
        var clip = Result.Show(state, line, gains, _reel, gainsShown: () => LetFly(gains, state));
        // This has to follow Show, because a skip only reaches clips that are running. The skipped
        // clip still calls LetFly, so the wallet is refreshed all the same.
        if (_skipResult) _reel.Skip();
        await clip.WaitAsync(_token);
        await Track.UpdateRewardTrack(result).WaitAsync(_token);
        if (_flow.Visit.IsLastMatch) await Track.GiveFinalRewards().WaitAsync(_token);
        _bars.TopBarVisibility.Value = true;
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
        // The stage currency has no flight of its own, so it is refreshed after a loss or a
        // hurried result too.
        if (gains.StageCurrency > 0) Detached.Run(() => _player.RefreshPlayerWallet(currencyType: CurrencyType.WORLD_STAGE_CURRENCY));
        if (!flies) return;
        // The clip runs for one more second after the gains stand, or half a second at double
        // speed. This lifetime matches that, so what flies arrives as the clip ends.
        var light = Bursts.Light with { Life = 1 / _reel.Speed };
        Particles.Play(light with { Count = 10 * gains.Points, Size = 84 }, Result.PointsChip.MiddleIn(this), Track.MiddleIn(this));
        if (gains.Supporters > 0) Send(Art.Currency.Supporters, gains.Supporters, Result.SupportersChip, ClubCrestPlace);
        if (gains.EventTokens > 0 && TopBar is { } bar)
            Send(_versus.TeamSide == TeamSide.Left ? Art.Currency.BlueTokens : Art.Currency.RedTokens, gains.EventTokens, Result.TokensChip, bar.CurrentEventPnl.MiddleIn(this));
        if (state is ResultStateValue.BigVictory or ResultStateValue.Turnaround) Crowd.Play(Bursts.Confetti with { Colors = _visuals.CrowdGradient }, Result.Banner.MiddleIn(this));
    }

    /// <summary>
    /// The amount sets how many pieces fly, up to ten: 3 sends three, 250 sends ten.
    /// </summary>
    void Send(Art.Currency currency, int amount, Visual chip, Point goal) =>
        Particles.Play(Bursts.Of(currency) with { Count = Math.Min(amount, MostThatFly), Life = 1 / _reel.Speed }, chip.MiddleIn(this), goal);
}
