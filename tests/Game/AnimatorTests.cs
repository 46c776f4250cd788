/*
 * Checks that an Animator's clips, parameters and the tweens of Frames end in a defined state,
 * however they are cut short. The constructor shows a card inside a panel in a headless window, so
 * that hiding or destroying either has a real effect. Time moves through the Turn helper alone,
 * and running clips and parameters are visible as style classes on the card.
 */
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;

namespace Velmora.Tests;

public class AnimatorTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly Border _card = new();
    readonly Panel _screen = new();
    readonly Animator _animator;

    public AnimatorTests()
    {
        _frames = new Frames(_clock);
        _screen.Children.Add(_card);
        new Window { Content = _screen }.Show();
        _animator = new Animator(_card, _frames);
    }

    [AvaloniaTheory]
    [InlineData("time", 1.1, true)]
    [InlineData("no length", 0, true)]
    [InlineData("skip", 0, true)]
    [InlineData("hide", 0, true)]
    [InlineData("hide the screen", 0, true)]
    [InlineData("destroy", 0, false)]
    public async Task A_clip_always_ends_and_leaves_no_event_out(string cause, double seconds, bool tellsEvents)
    {
        var told = 0;
        var clip = _animator.PlayAsync("Turn", TimeSpan.FromSeconds(cause == "no length" ? 0 : 1), (TimeSpan.FromSeconds(0.5), () => told++));
        // Without a length the clip is over before the first frame. In the other cases it must
        // still run here.
        Assert.Equal(cause == "no length", clip.IsCompleted);
        Turn(0.1);

        if (cause == "skip") _animator.Skip();
        if (cause == "hide") _card.IsVisible = false;
        if (cause == "hide the screen") _screen.IsVisible = false;
        if (cause == "destroy") _screen.Destroy();
        // With zero seconds this makes a single turn, so 0.2 of the clip's 1 second have passed
        // and the cause must have ended it. With 1.1 it runs well past the end.
        for (var passed = 0.0; passed <= seconds; passed += 0.1) Turn(0.1);

        Assert.True(clip.IsCompletedSuccessfully);
        // Skipping or hiding comes before the event's time of 0.5 seconds, so the event is told
        // early. Destroying drops it.
        Assert.Equal(tellsEvents ? 1 : 0, told);
        Assert.DoesNotContain("Turn", _card.Classes);
        await clip;
    }

    [AvaloniaFact]
    public void A_clip_played_again_begins_anew()
    {
        var first = _animator.PlayAsync("Shine", TimeSpan.FromSeconds(0.3));
        Turn(0.2);
        var second = _animator.PlayAsync("Shine", TimeSpan.FromSeconds(0.3));
        Turn(0.2);

        Assert.True(first.IsCompletedSuccessfully);
        Assert.False(second.IsCompleted);
        // The first clip's end must not take away the class that the second one now needs. That
        // one is 0.2 into its 0.3 seconds.
        Assert.Contains("Shine", _card.Classes);
        Turn(0.2);
        Assert.True(second.IsCompletedSuccessfully);
    }

    [AvaloniaFact]
    public void A_parameter_has_one_value_at_a_time()
    {
        _animator.Set("State", 1);
        _animator.Set("Stamina", 1);
        _animator.Set("State", DayOfWeek.Friday);

        // The new State replaces State-1 and goes to the end, while Stamina stays, though its name
        // begins with the same letters.
        Assert.Equal(["Stamina-1", "State-Friday"], _card.Classes);
    }

    [AvaloniaFact]
    public void A_tween_begins_at_once_and_ends_exactly_at_its_target_or_stays_where_it_was_cancelled()
    {
        using var owner = new CancellationTokenSource();
        double counted = 0, faded = 0;
        // This easing overshoots on its way, so ending at exactly 70 is not a matter of course.
        var counting = _frames.TweenAsync(0, 70, TimeSpan.FromSeconds(0.3), value => counted = value, new BackEaseOut());
        var fading = _frames.TweenAsync(1, 0, TimeSpan.FromSeconds(0.4), value => faded = value, token: owner.Token);
        Assert.Equal(1, faded);

        Turn(0.2);
        owner.Cancel();
        Turn(0.2);

        // Cancelled at 0.2 of 0.4 seconds, the fade from 1 to 0 stays at 0.5. Rounding absorbs the
        // error of floating point.
        Assert.Equal((70, 0.5), (counted, Math.Round(faded, 9)));
        Assert.True(counting.IsCompletedSuccessfully);
        Assert.True(fading.IsCanceled);
    }

    void Turn(double seconds)
    {
        // The order matters: the step reads the new time, and the jobs it leaves with the
        // dispatcher run before the test looks.
        _clock.Turn(TimeSpan.FromSeconds(seconds));
        _frames.Step();
        Dispatcher.UIThread.RunJobs();
    }
}
