/*
 * Shows the player's division, tier and progress on Home and leads to the ladder. Init fills the
 * tile and subscribes to news of pending rewards, which updates the standing and the dot until
 * Dispose ends the subscription. A press either explains the lock or publishes the change to the
 * division state.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Home's tile for the player's division. Locked, it still answers a press: it tells what opens it.</summary>
public partial class HomeVersusWidget : HomeWidget, IDisposable
{
    const int FullBar = 100;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _hearing;

    public HomeVersusWidget()
    {
        InitializeComponent();
        Divisions.Click += (_, _) => OnClick();
    }

    bool HasNews => !IsLocked && _player.ShouldShowRedDotNotificationDivisionsRewards(_rewards.IsRewardClaimed);

    public override void Init()
    {
        base.Init();
        LockText = Terms.Get("GlobalRankingMenu/Title") + "\n" + Terms.Get("ClubProgression/Level_Number", ("PARAM_VALUE", _player.GetFeatureClubLevel(Feature)));
        AssistantText = Terms.Get("GlobalRankingMenu/Locked_Hint");
        SetDivisionLabelAndCrest();
        // Right after the basic tutorial the dot is held back at first; a later rewards event sets
        // it by HasNews alone.
        News.IsVisible = HasNews && !_player.BaseFtueCompletedThisSession;
        // Init can run again on the same widget; the null check keeps it from subscribing twice.
        _hearing ??= _bus.Subscribe<GetPendingRewardsEvent>(_ =>
        {
            SetDivisionLabelAndCrest();
            News.IsVisible = HasNews;
        });
    }

    public void Dispose() => _hearing?.Dispose();

    void OnClick()
    {
        if (IsLocked)
        {
            ShowAssistant();
            return;
        }
        _player.LastSquadEntryPoint = ESquadEntryPoint.Division;
        _bus.Publish(new GameStateChangeEvent(EGameState.Division));
    }

    void SetDivisionLabelAndCrest()
    {
        // A missing ranking or an empty division leaves title, crest and bar as they were.
        if (_player.GetUserGlobalRanking() is not { Division.Length: > 0 } ranking) return;
        Standing.Title = _player.GetTierName(ranking.Division, ranking.TierId);
        Crest.Source = DivisionsCrestLibrary.GetCrestSprite(ranking.Division);
        // No points to a next tier means there is nothing to measure against, so the bar is shown
        // full, 100 of 100.
        if (ranking.PointsToNextTier != 0) Progress.Init(0, ranking.PointsToNextTier, ranking.CurrentPoints, showUnmodifiedValue: false);
        else Progress.Init(0, FullBar, FullBar, showUnmodifiedValue: false);
    }
}
