/*
 * Hosts a story that is already filled and reports its outcome through Ended, which
 * OnBoardingService awaits before it marks the story as seen. The story's end and the end of the
 * view's lifetime both try to set the result, and the first one wins.
 */
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Tutorial;

public sealed record OnBoardingViewInfo(StoryIntroPoolableObject Story);

/// <summary>The whole stage, for a story.</summary>
public sealed class OnBoardingView : VelmoraBaseView<OnBoardingViewInfo>
{
    readonly TaskCompletionSource<bool> _end = new();

    StoryIntroPoolableObject _story = null!;

    /// <summary>True when the player has left the last page; false when the view was taken away before.</summary>
    public Task<bool> Ended => _end.Task;

    public override bool IsQuiet => false;

    protected override Task OnInitializeAsync(OnBoardingViewInfo args, CancellationToken token)
    {
        Content = _story = args.Story;
        _story.Initialize(CompleteOnBoarding);
        this.LifetimeToken().Register(() => _end.TrySetResult(false));
        return Task.CompletedTask;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _story.FallSilent();
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled) return;
        // Space counts only when the view itself is the source, so that on a focused button it
        // doesn't also turn the page. Left does nothing on the first page; Right on the last one
        // ends the story.
        if (e.KeyIn(this) == Keys.Left) _story.OnPrevious();
        else if (e.KeyIn(this) == Keys.Right || e.Key == Keys.Space && e.Source == this) _story.OnNext();
        else return;
        e.Handled = true;
    }

    void CompleteOnBoarding() => _end.TrySetResult(true);
}
