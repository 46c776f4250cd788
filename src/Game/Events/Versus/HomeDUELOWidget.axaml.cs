/*
 * Fills the banner from the running versus event and the edition that dresses it: the side's face
 * and colour, the progress to the next reward, and the time left. Init reads all of it afresh, and
 * a click asks over the bus for the event's game state.
 */
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Rewards;

namespace Velmora.Game.Events;

/// <summary>Home's banner for the player's side in the versus event: the way to his next reward, or that the prize waits.</summary>
public partial class HomeDUELOWidget : HomeWidget
{
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly Bus _bus = null!;

    public HomeDUELOWidget()
    {
        InitializeComponent();
        VersusEvent.Click += (_, _) => OnClick();
    }

    public override void Init()
    {
        base.Init();
        // Without an event or its edition the banner is left as it stands.
        if (_versus.GetActiveEvent() is not { } versus || _versus.GetActiveEventConfig() is not { } edition) return;
        (Face.Source, Side.Fill) = (edition.FaceOf(versus.PlayerSide), new SolidColorBrush(edition.ColorOf(versus.PlayerSide)));
        Token.Source = _rewards.GetSpriteForCategory(RewardKinds.EventTokens)?.Image;
        SetProgressAndReward(_versus.ActiveRewardTracks?.Tasks ?? [], versus.PlayerInfo?.PlayerPointsContributed ?? 0);
        Timer.Init(versus.EndTime);
        // An ended event lights the mark even when no reward is open to claim.
        News.IsVisible = _versus.HasUnclaimedRewards || versus.State == VersusEventState.Ended;
        Animator.Set("finished", versus.State == VersusEventState.Ended);
    }

    void SetProgressAndReward(List<RewardTrackTask> tasks, int points)
    {
        Way.IsVisible = tasks.Count > 0;
        if (tasks.Count == 0) return;
        // Held to the last task once the track is finished: with five tasks, level 5 becomes index
        // 4, where tasks[5] would throw.
        var next = Math.Min(VersusTrack.GetLevel(tasks, points), tasks.Count - 1);
        Reward.Source = _rewards.GetRewardPreview(tasks[next])?.Sprite?.Image;
        Progress.Init(VersusTrack.GetStart(tasks, next), tasks[next].Target, points, showUnmodifiedValue: true);
    }

    void OnClick()
    {
        _bus.Publish(new EventBannerTapped());
        _bus.Publish(new GameStateChangeEvent(EGameState.VersusEvent));
    }
}
