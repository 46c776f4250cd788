using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>A stretch of the club's road: its start, or a level with the way up to it, and the club's mark when that is where it stands.</summary>
public partial class ClubStepCell : UserControl
{
    /// <summary>Where the mark stands at the two ends of a stretch: it keeps clear of the level's numbers.</summary>
    const double MarkLowest = 410, MarkHighest = 120;

    [Inject] readonly PlayerManager _player = null!;

    public ClubStepCell() => InitializeComponent();

    public ClubStep? Shown { get; private set; }

    public Button ClaimButton => Step.ClaimButton;

    public void Show(ClubStep step, int supporters)
    {
        Shown = step;
        (Start.IsVisible, Step.IsVisible) = (step.IsStart, !step.IsStart);
        StartCrest.Source = MarkCrest.Source = _player.ClubCrest;
        StartLevel.SetTerm("ClubProgression/Level_Number", ("PARAM_VALUE", 1));
        var isRight = step.Level.Id % 2 == 0;
        Step.Classes.Set("right", isRight);
        Classes.Set("markLeft", isRight);
        Step.Initialize(step.Look);
        Update(supporters, animate: false);
        if (step.Look.PlayPop && Step.CurrentState == ClubProgressionRewardUI.State.Locked) Step.SetState(ClubProgressionRewardUI.State.LockedAndPopped, animate: true);
        step.Look.PlayPop = false;
    }

    public void Update(int supporters, bool animate)
    {
        if (Shown is not { } step) return;
        var state = step.StateAt(supporters);
        var shown = Step.CurrentState == ClubProgressionRewardUI.State.LockedAndPopped ? ClubProgressionRewardUI.State.Locked : Step.CurrentState;
        if (state != shown) Step.SetState(state, animate);
        Step.InitializeProgressBar(step.Share(supporters));
        Mark.IsVisible = step.IsNext(supporters);
        Mark.RenderTransform = new TranslateTransform(0, double.Lerp(MarkLowest, MarkHighest, step.Share(supporters)));
        Supporters.Text = DataUtil.ToAmountText(supporters);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || e.Key is not (Key.Enter or Key.Space) || !ClaimButton.IsEffectivelyVisible) return;
        e.Handled = true;
        Step.ClaimLevelRewards();
    }
}
