/*
 * Plays written pointer steps into InputService and compares the messages that it publishes, noted
 * in order as short texts in _heard. The constructor ties the service's Tick to the frames and
 * subscribes to the messages; Do turns each step into a call. Time passes only in Frame, so steps
 * without a frame between them happen at the same moment. Movement, holds and the end of a wheel
 * zoom depend on that tick.
 */
using Avalonia;

namespace Velmora.Tests;

public class InputServiceTests
{
    readonly HandClock _clock = new();
    readonly Bus _bus = new();
    readonly List<string> _heard = [];
    readonly Frames _frames;
    readonly InputService _input;

    public InputServiceTests()
    {
        _frames = new Frames(_clock);
        _input = new InputService(_bus, _frames);
        // Without this, Move would only gather distance: the test with two steps of 12 hears one
        // "move 24, 0" at the frame.
        _frames.OnTick(_input.Tick);
        _bus.Subscribe<InputTouchPressEvent>(message => _heard.Add($"tap {message.Position}"));
        _bus.Subscribe<InputDoubleTapEvent>(message => _heard.Add($"double {message.Position}"));
        _bus.Subscribe<InputTouchHoldStartEvent>(message => _heard.Add($"hold {message.Position}"));
        _bus.Subscribe<InputTouchHoldReleaseEvent>(message => _heard.Add($"let go {message.Position}"));
        _bus.Subscribe<InputTouchSwipeEvent>(message => _heard.Add($"swipe {message.Direction}"));
        _bus.Subscribe<InputTouchSwipingEvent>(message => _heard.Add($"move {message.Delta}"));
        _bus.Subscribe<ZoomEvent>(message => _heard.Add($"zoom {message.Delta}"));
        _bus.Subscribe<CancelZoomEvent>(_ => _heard.Add("zoom ends"));
    }

    /// <summary>
    /// Two waits make 0.5 s, enough for a resting press to hold and too long between taps for a
    /// double one; taps 4 units apart pair up, 400 apart do not. A swipe takes a fast step: 24
    /// units in one frame are enough, 18 are not, and its direction is -1, 0 or 1 on each axis, so
    /// 25,3 gives 1,0. Fingers closing from 200 to 190 units apart give a positive zoom of 10.
    /// Frees without a block are not saved up: one block after two of them still silences the tap.
    /// </summary>
    [Theory]
    [InlineData("a short press", "down 100,100; up", "let go 100, 100; tap 100, 100")]
    [InlineData("a mouse that rests holds", "down 100,100; wait; wait; up", "hold 100, 100; let go 100, 100")]
    [InlineData("two quick taps", "down 100,100; up; down 104,100; up", "let go 100, 100; tap 100, 100; let go 104, 100; tap 104, 100; double 104, 100")]
    [InlineData("two slow taps", "down 100,100; up; wait; wait; down 100,100; up", "let go 100, 100; tap 100, 100; let go 100, 100; tap 100, 100")]
    [InlineData("two quick taps far apart", "down 100,100; up; down 500,100; up", "let go 100, 100; tap 100, 100; let go 500, 100; tap 500, 100")]
    [InlineData("a mouse drags as soon as it moves", "down 100,100; to 115,100; to 130,100; up", "move 15, 0; move 15, 0; hold 100, 100; let go 130, 100")]
    [InlineData("a finger drags what it has rested on", "finger 100,100; wait; wait; to 115,100; up", "hold 100, 100; move 15, 0; let go 115, 100")]
    [InlineData("a finger that moves at once scrolls", "finger 100,100; to 118,100; to 136,100; wait; wait; up", "move 18, 0; move 18, 0; let go 136, 100")]
    [InlineData("the first fast step decides the direction", "down 100,100; to 125,103; to 125,163; up", "move 25, 3; hold 100, 100; move 0, 60; let go 125, 163; swipe 1, 0")]
    [InlineData("a swipe can be diagonal", "finger 100,100; to 70,140; up", "move -30, 40; let go 70, 140; swipe -1, 1")]
    [InlineData("small steps of one frame count together", "finger 100,100; by 12,0; by 12,0; frame; up", "move 24, 0; let go 124, 100; swipe 1, 0")]
    [InlineData("a block silences taps, not movement", "block; down 100,100; up; finger 100,100; to 70,100; up", "move -30, 0")]
    [InlineData("the end of a hold comes through a block", "down 100,100; to 130,100; block; up", "move 30, 0; hold 100, 100; let go 130, 100")]
    [InlineData("each block is lifted once, and never below none", "free; free; block; down 100,100; up; free; down 100,100; up", "let go 100, 100; tap 100, 100")]
    [InlineData("fingers that close zoom, and neither pan nor tap", "finger 100,100; second 300,100; to 110,100; second up; up", "zoom 10; zoom ends; let go 110, 100")]
    [InlineData("the wheel zooms, then rests", "wheel 60; wheel 60; frame; wait; wait", "zoom 120; zoom ends")]
    public void What_the_pointer_does_becomes_messages(string what, string steps, string expected)
    {
        // "down 100,100; up" becomes ["down", "100,100"] and ["up"]; a point may hold no space, or
        // it would fall into two parts.
        foreach (var step in steps.Split("; ")) Do(step.Split(' '));

        // Assert.True is used for its message, which names the case and shows all that was heard.
        Assert.True(expected == string.Join("; ", _heard), $"{what}: {string.Join("; ", _heard)}");
    }

    void Do(string[] step)
    {
        switch (step)
        {
            case ["down", var at]: _input.Press(Point.Parse(at)); break;
            case ["finger", var at]: _input.Press(Point.Parse(at), isFinger: true); break;
            // Moves relative to the present place and runs no frame, so several of these fall into
            // one frame, unlike "to".
            case ["by", var way]: _input.Move(_input.GetCurTouchPos() + Point.Parse(way)); break;
            case ["to", var at]:
                _input.Move(Point.Parse(at));
                Frame(1.0 / 60);
                break;
            // Has to stand before the next case, whose `var at` would also match "up".
            case ["second", "up"]: _input.ReleaseSecondary(); break;
            case ["second", var at]: _input.PressSecondary(Point.Parse(at)); break;
            case ["up"]: _input.Release(); break;
            // Runs no frame, so two turns of 60 are told as one zoom of 120.
            case ["wheel", var delta]: _input.Zoom(double.Parse(delta)); break;
            case ["block"]: _input.SetInputBlock(true); break;
            case ["free"]: _input.SetInputBlock(false); break;
            case ["frame"]: Frame(1.0 / 60); break;
            // Long for a frame: two in a row are what turn a resting press into a hold.
            case ["wait"]: Frame(0.25); break;
            default: throw new ArgumentException(string.Join(' ', step));
        }
    }

    void Frame(double seconds)
    {
        // The clock goes first, so that the tick in Step already sees the new time.
        _clock.Turn(TimeSpan.FromSeconds(seconds));
        _frames.Step();
    }
}
