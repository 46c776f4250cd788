/*
 * Works out how a day of the streak stands and draws it. The data record compares its day with the
 * current one to give a state; Init passes that to SetState, which drives the animator, the
 * stacking and the line to the next day. PlayClaim moves a day on without new data, until the next
 * Init.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Daily;

/// <param name="AvailableTime">When the next reward opens.</param>
/// <param name="BundleId">Of the present day; empty once that is claimed.</param>
public sealed record DailyRewardsElementData(StreakConfig StreakConfig, bool IsFtue, DateTime? AvailableTime, int CurrentDay, string BundleId)
{
    /// <summary>
    /// With day 3 unclaimed, day 2 is ClaimedIdle, day 3 Active, day 4 next if a time is known, and
    /// day 5 Locked. Once the bundle id is empty, day 3 falls through to ClaimedIdle, so the order
    /// of the cases matters.
    /// </summary>
    public DailyRewardsElement.EState State => (StreakConfig.Day - CurrentDay) switch
    {
        0 when !string.IsNullOrEmpty(BundleId) => DailyRewardsElement.EState.Active,
        <= 0 => DailyRewardsElement.EState.ClaimedIdle,
        1 when AvailableTime != null => IsFtue ? DailyRewardsElement.EState.NextClaimable_FTUE : DailyRewardsElement.EState.NextClaimable,
        _ => DailyRewardsElement.EState.Locked,
    };
}

/// <summary>One day of the login streak.</summary>
public partial class DailyRewardsElement : UserControl, IInjected
{
    /// <summary>
    /// Claimed comes from PlayClaim alone; a day that the data shows as claimed is ClaimedIdle.
    /// </summary>
    public enum EState
    {
        Locked = 0,
        Active = 1,
        Claimed = 2,
        ClaimedIdle = 3,
        NextClaimable = 6,
        NextClaimable_FTUE = 7,
    }

    [Inject] readonly Frames _frames = null!;

    /// <summary>
    /// Null until OnInjected, so Init and PlayClaim can't run before it.
    /// </summary>
    Animator _animator = null!;
    Control? _line;

    public DailyRewardsElement() => InitializeComponent();

    public EState State { get; private set; }

    public void OnInjected() => _animator = new(this, _frames);

    /// <param name="line">Leads on to the next day.</param>
    public void Init(DailyRewardsElementData data, Control? line)
    {
        _line = line;
        Day.SetTerm("Timer/Day_Count", ("PARAM_VALUE", data.StreakConfig.Day));
        Rewards.Init(data.StreakConfig);
        SetState(data.State);
        Tick.Init(State == EState.ClaimedIdle);
        // Has to follow SetState, which hides the countdown. The first streak's next day gets
        // none.
        if (State == EState.NextClaimable) Countdown.Init(data.AvailableTime);
    }

    public void PlayClaim()
    {
        SetState(EState.Claimed);
        Tick.Activate();
    }

    void SetState(EState state)
    {
        State = state;
        _animator.Set("State", state);
        Countdown.IsVisible = false;
        // The day that waits and the one after it lie above their neighbours.
        ZIndex = state is EState.Active or EState.NextClaimable or EState.NextClaimable_FTUE ? 2 : 1;
        _line?.Classes.Set("active", state is EState.Claimed or EState.ClaimedIdle);
    }
}
