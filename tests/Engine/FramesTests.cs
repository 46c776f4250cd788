/*
 * Checks the waits, tweens and callbacks that Frames drives, without real time passing. A clock
 * turned by hand stands in for the system's, and the Step helper moves it by a sixtieth of a
 * second before it steps the frames. Tests therefore count steps: 70 of them are about 1.17
 * seconds, enough for a wait of one second.
 */
namespace Velmora.Tests;

public class FramesTests
{
    readonly HandClock _clock = new();

    [Fact]
    public void Game_time_stands_still_while_the_other_clocks_run()
    {
        var frames = new Frames(_clock);
        var inGame = frames.Delay(1);
        var unscaled = frames.DelayUnscaled(1);
        frames.TimeScale = 0;

        for (var i = 0; i < 70; i++) Step(frames);

        Assert.True(unscaled.IsCompletedSuccessfully);
        Assert.False(inGame.IsCompleted);
        frames.TimeScale = 2;
        // At double speed 35 steps make about 1.17 seconds of game time, although just 0.58 pass
        // on the clock.
        for (var i = 0; i < 35; i++) Step(frames);
        Assert.True(inGame.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_time_of_day_comes_also_when_the_machine_has_slept_through_it()
    {
        var frames = new Frames(_clock);
        var wait = frames.DelayUntil(_clock.GetUtcNow().UtcDateTime.AddHours(5), () => _clock.GetUtcNow().UtcDateTime);
        for (var i = 0; i < 200; i++) Step(frames);
        Assert.False(wait.IsCompleted);

        _clock.Turn(TimeSpan.FromHours(5));
        // The clock has jumped past the hour, but the wait gets a good second of steps to notice
        // it.
        for (var i = 0; i < 70; i++) Step(frames);

        Assert.True(wait.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_wait_ends_with_its_token()
    {
        var frames = new Frames(_clock);
        using var owner = new CancellationTokenSource();
        var wait = frames.Until(() => false, owner.Token);

        owner.Cancel();

        // No step was made: cancelling is enough to end the wait.
        Assert.True(wait.IsCanceled);
    }

    [Fact]
    public void Frames_count_while_something_moves_and_not_while_time_passes()
    {
        var frames = new Frames(_clock);
        _ = frames.Delay(1);
        _ = frames.DelayUnscaled(1);
        _ = frames.UntilPatiently(() => false);
        Assert.False(frames.IsMoving);

        // Shorter than one frame of 0.0167 seconds, so the single step below finishes it.
        _ = frames.TweenAsync(0, 1, TimeSpan.FromSeconds(0.01), _ => { });
        Assert.True(frames.IsMoving);
        Step(frames);
        Assert.False(frames.IsMoving);

        using var animation = frames.OnAnimate(() => { });
        Assert.True(frames.IsMoving);
    }

    [Fact]
    public void A_tick_may_end_itself_without_robbing_the_next_one()
    {
        var frames = new Frames(_clock);
        var heard = 0;
        IDisposable? first = null;
        first = frames.OnTick(() => first!.Dispose());
        frames.OnTick(() => heard++);

        Step(frames);
        Step(frames);

        // Two steps, two calls: the removal during the first step must not shift the second
        // handler out of its turn.
        Assert.Equal(2, heard);
    }

    [Fact]
    public void One_that_fails_stops_no_other_and_is_reported_once_until_it_goes_well_again()
    {
        var frames = new Frames(_clock);
        var (heard, reports, isBroken) = (0, 0, true);
        // Filters by its own text, since the log is static and may carry messages from elsewhere.
        void Count(string text, string trace, LogLevel level) => reports += text.Contains("a lamp is out") ? 1 : 0;
        EngineLog.Received += Count;
        frames.OnTick(Fail);
        frames.OnAnimate(Fail);
        frames.OnTick(() => heard++);
        frames.OnAnimate(() => heard++);

        for (var i = 0; i < 3; i++) Step(frames);
        // Three steps reach two healthy handlers, which makes 6. The two broken ones are reported
        // once each, not three times.
        Assert.Equal((6, 2), (heard, reports));
        foreach (var broken in new[] { false, true })
        {
            isBroken = broken;
            Step(frames);
        }
        EngineLog.Received -= Count;

        // The good step rearms the reports, so the next failure adds two more. The healthy
        // handlers gain two calls in each of both steps.
        Assert.Equal((10, 4), (heard, reports));

        void Fail()
        {
            if (isBroken) throw new InvalidOperationException("a lamp is out");
        }
    }

    void Step(Frames frames)
    {
        _clock.Turn(TimeSpan.FromSeconds(1.0 / 60));
        frames.Step();
    }
}
