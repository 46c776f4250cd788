/*
 * Leads the player from the two halves of the screen to a joined side. Clicks and taps go through
 * SendBall to Swipes; when the selector's animation is over, PreChooseTeam keeps the side in
 * _consideredSide and asks. Join then sends it to the service through ChooseTeam, while Cancel
 * goes back to ShowChoice, which also frees the ball for another try.
 */
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Events;

/// <summary>The player sends the ball to a side, and is asked once more before he joins it.</summary>
public partial class VersusEventView
{
    TeamSide _consideredSide;
    bool _isBallOnItsWay;
    bool _hasJoinFailed;

    /// <summary>Arrows lead to a side, and Enter sends the ball there.</summary>
    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || _state != ScreenState.Choice || e.Key is not (Keys.Left or Keys.Right)) return;
        // The key counts as handled only if the button really took the focus.
        e.Handled = (e.Key == Keys.Left ? ChooseLeft : ChooseRight).Focus(NavigationMethod.Directional);
    }

    void InitChoice()
    {
        Selector.Init(Swipes);
        Selector.SwipeAnimCompleted += direction => PreChooseTeam(direction == ESwipeDirection.Right ? TeamSide.Right : TeamSide.Left);
        Swipes.Swiped += OnSwipeExit;
        ChooseLeft.Click += (_, _) => SendBall(ESwipeDirection.Left);
        ChooseRight.Click += (_, _) => SendBall(ESwipeDirection.Right);
        LeftHalf.Tapped += (_, _) => SendBall(ESwipeDirection.Left);
        RightHalf.Tapped += (_, _) => SendBall(ESwipeDirection.Right);
        Cancel.Click += (_, _) => ShowChoice();
        // A disabled Cancel is the sign that a join is under way, so a second press on Join does
        // nothing.
        Join.Click += (_, _) => Unless(!Cancel.IsEnabled, () => Detached.Run(ChooseTeam));
    }

    void ShowChoice()
    {
        (_isBallOnItsWay, Swipes.IsHitTestVisible) = (false, true);
        Selector.ComeBack();
        SetState(ScreenState.Choice, TeamSide.None);
    }

    void SendBall(ESwipeDirection direction) => Unless(_isBallOnItsWay, () => Swipes.GoToDirection(direction));

    void OnSwipeExit(ESwipeDirection? direction)
    {
        // Without a direction no side was reached, and the ball stays free to be swiped.
        if (direction == null) return;
        (_isBallOnItsWay, Swipes.IsHitTestVisible) = (true, false);
        _sounds.Post("AUE_VIPEVENT_SIDEOUT_ANIMATION");
    }

    void PreChooseTeam(TeamSide side)
    {
        _consideredSide = side;
        Chosen.Text = _edition.LeaderOf(side, _event);
        Question.SetTerm("DueloX/Duelo_Phrase_Confirmation", ("0", Chosen.Text));
        ChosenTokens.Source = _rewards.GetSpriteForCategory(side == TeamSide.Left ? _edition.LeftTokenRewardName : _edition.RightTokenRewardName, inHighDefinition: true)?.Image;
        Tint("OwnTint", side);
        SetState(ScreenState.Confirmation, side);
    }

    async Task ChooseTeam()
    {
        Cancel.IsEnabled = false;
        var hasJoined = await Join.WhileBusy(() => _versus.ChooseTeam(TeamOf(_consideredSide).TeamId, _consideredSide));
        // The side is read from the service, not from _consideredSide: an earlier choice that the
        // server holds may have won.
        if (hasJoined) _bus.Publish(new DueloChooseSide(TeamOf(_versus.TeamSide).TeamName));
        if (!IsOpen) return;
        // Set before PrepContent, because SetState reads _hasJoinFailed to offer Close after a
        // failure.
        Cancel.IsEnabled = _hasJoinFailed = !hasJoined;
        PrepContent();
        if (!hasJoined) return;
        _sounds.Post("AUE_VIPEVENT_EVENT_PICKSIDE");
        Particles.Play(Bursts.Sparks, LeaderOn(_versus.TeamSide).MiddleIn(this));
    }

    VersusLeader LeaderOn(TeamSide side) => side == TeamSide.Left ? LeftLeader : RightLeader;
}
