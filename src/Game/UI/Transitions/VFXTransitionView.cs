/*
 * Runs a covering effect and reports its end through a callback. PlayVFX shows the view, calls the
 * OnPlay hook and starts the animation; the animation's end, a skip or an outside call then leads
 * to FinishVFX, which hides the view. Derived classes set the sound and whether skipping is
 * allowed in their constructors.
 */
using Avalonia.Input;
using Velmora.Game.Framework;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.UI;

/// <summary>An effect over the whole stage that covers a change. Its layout moves while the view has the class <c>playing</c>.</summary>
public abstract class VFXTransitionView : VelmoraBaseView
{
    [Inject] readonly SoundPlayer _sounds = null!;

    Action? _onTransitionCompleted;
    int _plays;

    protected VFXTransitionView()
    {
        Classes.Add("still");
        Focusable = true;
    }

    public bool IsPlaying { get; private set; }

    protected string? StartSound { get; init; }

    protected bool CanSkip { get; init; }

    /// <param name="onCompleted">Called once, however the effect ends.</param>
    public void PlayVFX(Action onCompleted)
    {
        var play = ++_plays;
        IsPlaying = IsVisible = true;
        _onTransitionCompleted = onCompleted;
        if (StartSound != null) _sounds.Post(StartSound);
        OnPlay();
        Detached.Run(async () =>
        {
            await Animator.PlayAsync("playing", Durations.Feast);
            // A play that was cut short can resume here after the next has begun: with play 1 and
            // _plays 2 it must not finish the second.
            if (play == _plays) FinishVFX();
        });
    }

    public void FinishVFX()
    {
        if (!IsPlaying) return;
        // The callback is taken out and the state cleared before it is called, so it may start a
        // new play, and a repeated finish returns at the check above.
        var completed = _onTransitionCompleted;
        (IsPlaying, IsVisible, _onTransitionCompleted) = (false, false, null);
        Animator.Skip();
        completed?.Invoke();
    }

    public void SkipVFX()
    {
        if (!CanSkip || !IsPlaying) return;
        FinishVFX();
        _sounds.Post("AUE_SQUAD_STAMINA_ICON_ANIMATION_SKIP");
    }

    protected virtual void OnPlay() { }

    protected override void OnPointerReleased(PointerReleasedEventArgs e)
    {
        base.OnPointerReleased(e);
        SkipVFX();
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Key is not (Keys.Enter or Keys.Space or Keys.Escape)) return;
        e.Handled = true;
        SkipVFX();
    }
}
