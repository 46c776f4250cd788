using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Game.Collection;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

// The hand, and the unseen button that lies over what it points at.
public partial class ViewFtue
{
    const double Moment = 1;

    /// <summary>They come and go by themselves, or belong to the screen.</summary>
    static readonly EViewLayer[] LayersThatCoverNothing =
        [EViewLayer.TopBar, EViewLayer.TabBar, EViewLayer.FtuePopup, EViewLayer.Ftue, EViewLayer.TalentScoutToast, EViewLayer.DailyDrillsToastNotification, EViewLayer.Notification];

    BaseFtueBehaviour? _currentUIBehaviour;
    Action? _buttonCallback;
    bool _isButtonActive;
    bool _isPointerActive;
    double _specificScale;
    double _seekingFor;

    /// <summary>What the hand follows; none while it stands at a place of its own.</summary>
    Control? _pointerTarget;

    Control? _buttonTarget;
    Control? _lead;
    Rect? _lastPlace;

    /// <summary>What the running step points at, also while no screen has it yet.</summary>
    public IReadOnlyList<EFtueTarget> AwaitedTargets { get; private set; } = [];

    /// <summary>The running step's target has been found, can be seen and can be pressed.</summary>
    public bool HasTarget => _currentUIBehaviour?.CanBeClicked == true && PlaceOf(_buttonTarget) != null;

    /// <summary>What the hand points at, while both can be seen.</summary>
    public Control? PointedAt => Hand.IsEffectivelyVisible ? _pointerTarget : null;

    double Patience => _currentUIBehaviour?.Patience ?? LongestBlock;

    /// <summary>The target has been missing for more than a moment, and something lies over screen and bars.</summary>
    bool IsKeptAwayByPopup => _seekingFor > Moment && IsCovered(ViewTable.GetLayerIndex(EViewLayer.TabBar), new Rect(Bounds.Size).Center);

    double CornerOfTarget => _pointerTarget is Hexagon ? double.MaxValue : (_pointerTarget as TemplatedControl)?.CornerRadius.TopLeft ?? 24;

    /// <param name="target">Without one the last stays.</param>
    public void SetPointer(Control? target, bool isActive, bool setSpecificScale = false, bool upsideDown = false)
    {
        if (target != null) SetPointerTarget(target);
        if (setSpecificScale) Hand.Size = _specificScale;
        Hand.IsUpsideDown ^= upsideDown;
        SetPointerVisible(isActive);
    }

    public void SetPointerTarget(Control target) => _pointerTarget = target;

    public void SetPointerVisible(bool isVisible)
    {
        _isPointerActive = isVisible;
        Refresh();
    }

    public void StopPointer()
    {
        (Hand.Size, Hand.IsUpsideDown) = (1, false);
        SetPointerVisible(false);
    }

    public void ActivateButton(Action callback)
    {
        (_buttonCallback, _isButtonActive, _seekingFor) = (callback, true, 0);
        Refresh();
    }

    public void DeactivateButton()
    {
        (_buttonCallback, _isButtonActive) = (null, false);
        Refresh();
    }

    public void SetButtonCallback(Action callback) => _buttonCallback = callback;

    /// <summary>The present behaviour stands for this control: the button lies over it.</summary>
    public void SetDynamicBehaviorPosition(Control? target) => _buttonTarget = target;

    void OnStepStarted(SerializableGuid step)
    {
        if (_script.Nodes.FirstOrDefault(node => node.Guid == step)?.Target is not [_, ..] targets) return;
        AwaitedTargets = targets;
        if (_currentUIBehaviour != null && !targets.Contains(_currentUIBehaviour.Target)) (_currentUIBehaviour, _buttonTarget) = (null, null);
    }

    void OnFtueBehaviourReady(FtueBehaviourReadyEvent ready)
    {
        (_currentUIBehaviour, _specificScale, _seekingFor) = (ready.FtueBehaviour, ready.SpecificScale, 0);
        _buttonTarget = ready.FtueBehaviour.Place;
        if (ready.UsePointer) SetPointer(_buttonTarget ?? ready.FtueBehaviour, ready.IsPointerActive, ready.SetSpecificScale, ready.UpsideDown);
        Refresh();
    }

    void OnFtueButtonPointerUp()
    {
        if (_buttonCallback is not { } callback || _currentUIBehaviour is not { } behaviour) return;
        // first: either call may begin the next step, whose target must stay
        (_currentUIBehaviour, _buttonCallback, _buttonTarget, AwaitedTargets) = (null, null, null, []);
        callback();
        Detached.Run(() => Click(behaviour));
        Refresh();
    }

    /// <summary>When the next action has begun: it may wait for a deed that is done at once.</summary>
    async Task Click(BaseFtueBehaviour behaviour)
    {
        await _frames.Next();
        behaviour.Clicked();
    }

    /// <summary>It needed no press. The hand must not come back with its screen.</summary>
    void ForgetTarget()
    {
        (_currentUIBehaviour, _buttonTarget, _pointerTarget, AwaitedTargets) = (null, null, null, []);
        DeactivateButton();
        StopPointer();
    }

    /// <summary>A screen may still be filling its list, or have filled it anew.</summary>
    void SeekTarget()
    {
        if (_currentUIBehaviour.IsAlive() && (_isButtonActive || _isPointerActive)) _currentUIBehaviour.Seek();
    }

    void WatchTarget()
    {
        if (!_isButtonActive || Tap.IsVisible) _seekingFor = 0;
        else if (!IsKeptAwayByPopup) _seekingFor += _frames.Delta;
        if (_seekingFor <= Patience) return;
        var behaviour = _currentUIBehaviour;
        DeactivateButton();
        BlockInput(false);
        Detached.Run(async () =>
        {
            if (behaviour.IsAlive()) await behaviour.OnTargetMissing();
            await _views.DestroyViewAsync(this);
            _bus.Publish(new FtueTargetLostEvent());
        });
    }

    /// <summary>Gives the place of what is pointed at.</summary>
    Rect? FollowTarget()
    {
        if (_isButtonActive) ScrollToTarget();
        var pointed = _isPointerActive ? PlaceOf(_pointerTarget) : null;
        var pressed = _currentUIBehaviour?.UsePointerPositionForButton == true && _pointerTarget != null ? _pointerTarget : _buttonTarget;
        var tap = _isButtonActive && _currentUIBehaviour?.CanBeClicked == true ? PlaceOf(pressed) : null;
        Tap.Cover(tap == null ? null : pressed, tap ?? default);
        MarkLead(pointed != null && !_isButtonActive ? _pointerTarget : null);

        Guidance.IsVisible = !StepsAside(tap == null ? null : pressed, tap ?? pointed);
        if (_isButtonActive && tap == null) pointed = null;
        if (pointed is { } target) Hand.PointAt(target, Bounds.Size);
        // a line that can be closed doesn't urge
        Hand.Show(!WaitsForClose && (pointed != null || _isPointerActive && _pointerTarget == null));

        // the game must not rest while the target is on its way
        if (pointed != _lastPlace) Detached.Run(() => _frames.Next());
        return _lastPlace = pointed;
    }

    /// <summary>
    /// A popup in the way has to be answered first. And a missing target frees the player well before its step is given up: that step may begin
    /// again at once.
    /// </summary>
    bool StepsAside(Control? pressed, Rect? place)
    {
        if (_isButtonActive && pressed == null) return IsKeptAwayByPopup || _seekingFor > Patience / 2;
        if (place is not { } seen || pressed == null && Blocker.IsVisible) return false;
        return (pressed ?? _pointerTarget)?.FindAncestorOfType<VelmoraBaseView>() is { } own && IsCovered(own.ZIndex, seen.Center);
    }

    /// <summary>Under the blocker the player couldn't scroll to it himself; without it, he mustn't lose sight of it.</summary>
    void ScrollToTarget()
    {
        if (IsOnStage(_buttonTarget) && (_blocksInput || PlaceOf(_buttonTarget) == null))
            _buttonTarget!.BringIntoView(new Rect(_buttonTarget!.Bounds.Size).Inflate(new Thickness(0, RoomForHand * 2)));
    }

    void MarkLead(Control? target)
    {
        if (target == _lead) return;
        _lead?.Classes.Remove("lead");
        (_lead = target)?.Classes.Add("lead");
    }

    static bool IsOnStage(Control? control) => control != null && control.IsActiveInScene() && control.IsAttachedToVisualTree();

    /// <summary>As much of it as its lists and the stage show; none when that is nothing.</summary>
    Rect? PlaceOf(Control? control)
    {
        if (!IsOnStage(control)) return null;
        var place = control!.GetVisualAncestors().OfType<ScrollViewer>().Aggregate(Whole(control!), (seen, list) => seen.Intersect(Whole(list))).Intersect(new(Bounds.Size));
        return place is { Width: > 1, Height: > 1 } ? place : null;

        Rect Whole(Visual visual) => visual.TransformToVisual(this) is { } way ? new Rect(visual.Bounds.Size).TransformToAABB(way) : default;
    }

    bool IsCovered(int layer, Point place) => Parent is VelmoraViewRoot root && root.Views.Any(view =>
        view.ZIndex > layer && view.IsOpen && !LayersThatCoverNothing.Contains(view.Layer)
        && this.TranslatePoint(place, view) is { } there && view.InputHitTest(there, enabledElementsOnly: false) != null);
}
