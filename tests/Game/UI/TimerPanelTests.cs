/*
 * Checks the text and the end callback of a TimerPanel against a clock turned by hand. Init takes
 * an absolute UTC end and writes the text at once; after that the panel changes as Frames are
 * stepped. Turn moves clock and frames together, while turning the clock alone imitates a sleeping
 * machine on which no frames run.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class TimerPanelTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly TimerPanel _panel = new();

    public TimerPanelTests()
    {
        _frames = new Frames(_clock);
        _panel.InjectWith(new DateTimeUtil(_frames, new FakeServer().CreateQueries()), _frames);
    }

    string Text => ((TextBlock)_panel.Content!).Text!;

    /// <summary>
    /// Units are rounded up: 02:10:05 gives 2h 11m, and the plain form turns 59:30 into 1h 0m. The
    /// dynamic form shows seconds below an hour, the long form differs only from a day on, and a
    /// past end reads as zero.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("1.00:05:00", "1d", "1d 0h", "1 day")]
    [InlineData("2.03:00:00", "2d", "2d 3h", "2 days")]
    [InlineData("23:59:30", "24h 0m", "1d 0h", "1 day")]
    [InlineData("02:10:05", "2h 11m", "2h 11m", "2h 11m")]
    [InlineData("00:59:30", "1h 0m", "59m 30s", "59m 30s")]
    [InlineData("00:00:07", "0h 1m", "7s", "7s")]
    [InlineData("-00:00:07", "0h 0m", "0s", "0s")]
    public void It_tells_the_time_that_is_left(string left, string plain, string adaptive, string spelledOut)
    {
        Assert.Equal((plain, adaptive, spelledOut), (Show(false, false), Show(true, false), Show(true, true)));

        // The flags are set before Init because the text is read straight after it, with no frame
        // in between.
        string Show(bool isDynamic, bool isLong)
        {
            (_panel.UseFormattedTimeLeftDynamic, _panel.UseLongFormat) = (isDynamic, isLong);
            _panel.Init(In(TimeSpan.Parse(left)));
            return Text;
        }
    }

    [AvaloniaFact]
    public void It_counts_down_and_calls_once_for_the_newest_end_alone()
    {
        List<string> calls = [];
        _panel.UseFormattedTimeLeftDynamic = true;
        _panel.Init(In(TimeSpan.FromSeconds(3)), () => calls.Add("replaced"));
        _panel.Init(In(TimeSpan.FromSeconds(61)), () => calls.Add("newest"));

        // The replaced end at 3 s passes during these 31 s without a call, and 61 - 31 leaves 30.
        Turn(31);
        Assert.Equal("30s", Text);
        Assert.Empty(calls);
        Turn(40);
        Assert.Equal("0s", Text);
        Assert.Equal(["newest"], calls);

        // An end already past calls back inside Init, without waiting for a frame.
        _panel.Init(In(TimeSpan.FromSeconds(-1)), () => calls.Add("late"));
        Assert.Equal(["newest", "late"], calls);

        _panel.Init(In(TimeSpan.FromSeconds(3)), () => calls.Add("hidden"));
        // The 3 s run out while the panel is hidden, and no call is made.
        _panel.IsVisible = false;
        Turn(10);
        Assert.Equal(["newest", "late"], calls);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_is_right_again_soon_after_the_machine_has_slept(bool isDynamic)
    {
        var ends = 0;
        _panel.UseFormattedTimeLeftDynamic = isDynamic;
        _panel.Init(In(TimeSpan.FromMinutes(129)), () => ends++);

        // One jump without frames: 129 - 28.5 minutes, less the 5 s turned next, leaves 1:40:25,
        // which rounds up to 1h 41m in both modes.
        _clock.Turn(TimeSpan.FromMinutes(28.5));
        Turn(5);
        Assert.Equal("1h 41m", Text);

        // The jump goes far past the end, yet the callback must run once only.
        _clock.Turn(TimeSpan.FromHours(8));
        Turn(5);
        Assert.Equal(1, ends);
    }

    DateTime In(TimeSpan time) => (_clock.GetUtcNow() + time).UtcDateTime;

    /// <summary>
    /// Steps ten frames a second, so the panel sees time pass in small pieces.
    /// </summary>
    void Turn(int seconds)
    {
        for (var i = 0; i < seconds * 10; i++)
        {
            _clock.Turn(TimeSpan.FromSeconds(0.1));
            _frames.Step();
        }
    }
}
