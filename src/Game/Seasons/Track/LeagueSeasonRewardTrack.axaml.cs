/*
 * Fills a season's bar with points and plays the rewards that a match result brings. Init has to
 * run first: it loads _rewards, _divisions, _points and _startingBestSeasonPoints, from which the
 * other methods work. UpdateRewardTrack then counts the points up, lets SeasonTrackRules pick the
 * rewards in the stretch just crossed and hands them one by one to GiveReward. GiveFinalRewards
 * sends the rewards that need 0 points the same way; these have no element on the track. The free
 * kick's marker stands on the same scale, but is shown by separate calls.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Matches;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The season's points, and the rewards along their way. The server has given a reward before the bar crosses it: here it is only shown.</summary>
public partial class LeagueSeasonRewardTrack : UserControl
{
    /// <summary>
    /// With -1 the track stays empty without further checks: CurrentProgress becomes 0, Place
    /// clamps to 0 and the bar's drawing loop doesn't run.
    /// </summary>
    const int DIVISIONS_WHEN_ERROR = -1;
    const double REWARD_TRACK_INCREMENT_DELAY = 0.05, UNLOCK_TIER_POPUP_MINIMUM_DURATION = 1, UNLOCK_TIER_POPUP_DURATION = 3;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly QuickMatchService _season = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _pulse = new(), _marker = new();
    /// <summary>
    /// Outlives a single UpdateRewardTrack, so a claim that is still listed at the next reward
    /// isn't opened again.
    /// </summary>
    readonly HashSet<ClaimResult> _openedPacks = [];
    List<SeasonRewardConfig> _rewards = [];
    int _divisions, _points, _startingBestSeasonPoints;
    bool _skipWaitingTime;

    public LeagueSeasonRewardTrack() => InitializeComponent();

    /// <summary>The points on the bar, which ends at the last reward.</summary>
    public int CurrentProgress => Math.Clamp(_divisions, 0, _points);

    IEnumerable<LeagueSeasonRewardTrackElement> Shown => Elements.Children.Cast<LeagueSeasonRewardTrackElement>();

    /// <summary>
    /// Can be called again: the old elements are destroyed first. The order below matters, since
    /// ShowPoints, Place and AddElement need _divisions, and AddElement compares with the points
    /// that ShowPoints has set.
    /// </summary>
    public void Init()
    {
        foreach (var element in Shown.ToList()) element.Destroy();
        // a season that a climb has ended was played in the tier below
        var (tier, progression) = (_season.CurrentSeasonData?.TierConfig ?? _leagues.GetTierConfig(_leagues.SelectedTierId), _leagues.GetCurrentLeagueProgression());
        var fault = tier == null ? "Season rewards are null" : tier.SeasonRewards.Count == 0 ? "Season rewards count is 0"
            : _season.CurrentSeasonData == null ? "Current season data is null" : null;
        if (fault != null) TinyLog.Error(fault);
        (_rewards, _divisions) = fault == null ? (tier!.SeasonRewards, tier.MaximumSeasonPoint) : ([], DIVISIONS_WHEN_ERROR);
        // Held fixed from here on. If it followed the live value, a key crossed by this very
        // result could count as won before, and Crossed would leave it out.
        _startingBestSeasonPoints = progression?.BestSeasonPoints ?? 0;
        ShowPoints(_season.CurrentSeasonData?.Points ?? 0);
        if (progression?.ShootingDrill is { } drill) FreeKickMarker.Margin = new(Place(drill.TargetPoints) - FreeKickMarker.Width / 2, 128, 0, 0);
        foreach (var reward in SeasonTrackRules.Shown(_rewards, _startingBestSeasonPoints, IsUnlocked)) AddElement(reward);
    }

    /// <summary>Ends when all that the result has won was shown.</summary>
    public async Task UpdateRewardTrack(EMatchResult result)
    {
        var gain = _leagues.Config.PointsFor(result);
        if (gain < 1) return;
        // Taken before the count starts, as the lower bound for Crossed. With 4 before and a gain
        // of 3, rewards at 5, 6 and 7 are given. On a full bar both bounds are equal and nothing
        // is crossed.
        var before = CurrentProgress;
        _pulse.Play(this, token => _frames.PlayClip(0.4, time => Score.Pose(scale: 1 + 0.25 * time.Swing(0, 0.4)), token));
        for (var step = 0; step < gain; step++)
        {
            ShowPoints(_points + 1);
            await _frames.Delay(REWARD_TRACK_INCREMENT_DELAY, this.LifetimeToken());
        }
        // Half a stone back from the end is the middle of the stone lit last: at 8 of 20 points on
        // a width of 1000 that is 375.
        if (CurrentProgress > before && Bar.TranslatePoint(new(Bar.Width * (CurrentProgress - 0.5) / _divisions, Bar.Height / 2), Particles) is { } tip)
            Particles.Play(Bursts.Sparks with { Count = 24, Speed = 800 }, tip);
        // Awaited in turn, so that two popups don't overlap.
        foreach (var reward in SeasonTrackRules.Crossed(_rewards, before, CurrentProgress, _startingBestSeasonPoints))
        {
            // The track has one element for each number of points, so two rewards at the same
            // points share it. Without an element the effects start from the bar.
            var element = Shown.FirstOrDefault(shown => shown.SeasonElementConfig!.PointRequired == reward.PointRequired);
            await GiveReward(reward, (Control?)element?.Prize ?? Bar);
            element?.SetClaimed();
        }
    }

    /// <summary>Shows what a season gives at its end, whatever its points.</summary>
    public async Task GiveFinalRewards()
    {
        foreach (var reward in _rewards.Where(reward => reward.PointRequired == 0)) await GiveReward(reward, Bar);
    }

    /// <summary>
    /// Felt by ShowTierKey, which reads the flag while it waits. GiveReward clears it, so a press
    /// made before a reward doesn't shorten that reward's popup.
    /// </summary>
    public void SkipIfCurrentlyWaiting() => _skipWaitingTime = true;

    /// <summary>The ball drops onto the points that win the free kick.</summary>
    public void ShowFreeKick()
    {
        // A second call doesn't replay the drop, and without divisions there is no scale to stand
        // on.
        if (FreeKickMarker.IsVisible || _divisions < 1) return;
        FreeKickMarker.IsVisible = true;
        _marker.Play(this, token => _frames.PlayClip(0.5, time => FreeKickMarker.Pose(y: -200 * (1 - time.Land(0, 0.5)), opacity: time.Share(0, 0.15)), token));
    }

    public void CompleteFreeKick()
    {
        // Brings the marker in when it wasn't shown yet; otherwise this does nothing and just the
        // colour changes.
        ShowFreeKick();
        Ball.Background = this.FindResource("Good") as IBrush;
    }

    /// <summary>
    /// On a width of 1000 with 20 divisions, 5 points stand at 250. The last reward would stand at
    /// 1000 but is held at 950 by the right margin.
    /// </summary>
    double Place(int points) => SeasonTrackRules.Place(points, _divisions, Bar.Width);

    /// <summary>
    /// Value holds a tier's id or a league's id; UnlockedTierId tells which, being negative for a
    /// league.
    /// </summary>
    bool IsUnlocked(SeasonRewardConfig key) => key.UnlockedTierId >= 0 ? _leagues.IsTierUnlocked(key.Value) : _leagues.IsLeagueUnlocked(key.Value);

    void ShowPoints(int points)
    {
        // The assignment inside the text sets _points before the next line reads it through
        // CurrentProgress.
        Points.Text = $"{_points = points}";
        Bar.Show(CurrentProgress, _divisions);
    }

    void AddElement(SeasonRewardConfig reward)
    {
        var element = _instantiator.Instantiate<LeagueSeasonRewardTrackElement>();
        var tier = _leagues.GetTierConfig(reward.UnlockedTierId);
        var country = tier == null ? null : _leagues.Config.FindLeagueConfig(tier.LeagueId)?.CountryCode;
        Elements.Children.Add(element);
        // A tier number of -1 makes the element show the reward's own icon instead of a tier's.
        Detached.Run(() => element.InitAsync(reward, Place(reward.PointRequired), tier?.TierNumber ?? -1, country ?? "", interactable: false));
        // Already reached when the track opens, so it is ticked without being presented as new.
        if (reward.PointRequired <= CurrentProgress) element.SetClaimed(isNew: false);
    }

    /// <summary>
    /// Card packs and tier keys hold up the caller until they have been shown; the wallet refreshes
    /// run detached. A kind without a case here shows nothing, though UpdateRewardTrack still ticks
    /// its element.
    /// </summary>
    async Task GiveReward(SeasonRewardConfig reward, Control origin)
    {
        _skipWaitingTime = false;
        switch (reward.RewardKind)
        {
            case ELeagueRewardType.COINS or ELeagueRewardType.GEMS:
                _bars.TopBarState.Value = BarsState.QuickMatchResult;
                var currency = reward.RewardKind == ELeagueRewardType.COINS ? CurrencyType.COINS : CurrencyType.GEMS;
                // the balance asked for after the match may hold it already
                Detached.Run(() => _player.RefreshPlayerWallet(origin.MiddleOnStage(), currencyType: currency));
                break;
            case ELeagueRewardType.CARD_PACK:
                _bars.TopBarVisibility.Value = false;
                await GiveCardPackReward();
                break;
            case ELeagueRewardType.LEAGUE_TIER_UNLOCK:
                await ShowTierKey(reward.Value, origin);
                break;
            case ELeagueRewardType.TALENT_TOKENS:
                Particles.Play(Bursts.Sparks, origin.MiddleIn(Particles));
                Detached.Run(() => _player.RefreshPlayerWallet(currencyType: CurrencyType.TALENT_TOKENS));
                break;
            case ELeagueRewardType.STAMINA_REFILL_BOOSTER or ELeagueRewardType.INJURY_HEAL_BOOSTER:
                GiveBooster(reward, origin);
                break;
        }
    }

    /// <summary>A match can cross several packs: each is opened once.</summary>
    async Task GiveCardPackReward()
    {
        // Goes through all the packs of the match at the first pack reward, so a second one finds
        // nothing left to open. The copy keeps the loop intact should the list change during an
        // await. Add comes before the cheat's check, so packs skipped by it count as opened too.
        foreach (var claim in _season.CurrentMatchRewards.Where(claim => claim.IsCardPack).ToList())
            if (_openedPacks.Add(claim) && !LeaguesCheats.SpeedRunLeagueMatches)
                await _season.GiveCardPackReward(claim, isShopReward: true);
    }

    async Task ShowTierKey(int tierId, Control origin)
    {
        _leagues.LastSeasonPlayedGetTierKey = true;
        _bars.TopBarVisibility.Value = false;
        TierUnlock.Init(tierId);
        Particles.Play(Bursts.Confetti, origin.MiddleIn(Particles));
        var start = _frames.GameTime;
        // The condition is evaluated anew while waiting: a skip after 2 seconds ends the popup at
        // once, one after 0.4 seconds lets it stand until 1.
        await _frames.Until(() => _frames.GameTime - start >= (_skipWaitingTime ? UNLOCK_TIER_POPUP_MINIMUM_DURATION : UNLOCK_TIER_POPUP_DURATION), this.LifetimeToken());
        TierUnlock.Hide();
    }

    void GiveBooster(SeasonRewardConfig reward, Control origin)
    {
        // At the cap there are no sparks, but the wallet is refreshed all the same. The currency
        // is looked up by the name of the reward's kind.
        if (!_player.IsBoosterCapReached(DataUtil.CurrencyFilterToCurrencyType($"{reward.RewardKind}"))) Particles.Play(Bursts.Sparks, origin.MiddleIn(Particles));
        Detached.Run(() => _player.RefreshPlayerWallet());
    }
}
