/*
 * Plays particle bursts on a ParticleLayer in a headless window and judges them by the pixels that
 * come out. Pass moves the hand clock and the frames, then Lit captures the window and collects
 * each pixel brighter than the black ground. Lights counts these pixels and MiddleOfLight averages
 * their positions.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Media;
using Avalonia.Media.Imaging;

namespace Velmora.Tests;

public class ParticleLayerTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly ParticleLayer _layer = new() { Width = 1440, Height = 2560 };
    readonly Window _window;

    public ParticleLayerTests()
    {
        _frames = new Frames(_clock);
        _layer.InjectWith(_frames);
        // The Viewbox shrinks the layer to a quarter, from 1440 by 2560 to 360 by 640. A goal at
        // 200, 200 is therefore looked for around pixel 50, 50.
        _window = new Window { Width = 360, Height = 640, Background = Brushes.Black, Content = new Viewbox { Child = _layer } };
        _window.Show();
    }

    [AvaloniaFact]
    public void A_burst_can_be_seen_and_leaves_nothing_behind()
    {
        var empty = Lights();
        _layer.Play(Bursts.Confetti, new Point(720, 1800));
        Pass(0.5);

        Assert.True(Lights() > empty + 500);

        Pass(5);
        Assert.Equal(empty, Lights());
    }

    [AvaloniaFact]
    public void Coins_arrive_where_they_belong()
    {
        _layer.Play(Bursts.Coins with { Life = 1, Count = 1, Size = 200 }, new Point(720, 2000), goal: new Point(200, 200));

        // its life varies a little: what counts is where it is seen last
        var last = default(Point?);
        // 66 frames are 1.1 seconds, a little more than the life of 1. Frames without light keep
        // the former position.
        for (var frame = 0; frame < 66; frame++)
        {
            Pass(1.0 / 60);
            last = MiddleOfLight() ?? last;
        }

        Assert.InRange(last!.Value.X, 40, 60);
        Assert.InRange(last.Value.Y, 40, 70);
    }

    void Pass(double seconds)
    {
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            _clock.Turn(TimeSpan.FromSeconds(1.0 / 60));
            _frames.Step();
        }
    }

    int Lights() => Lit().Count();

    Point? MiddleOfLight()
    {
        var lit = Lit().ToList();
        return lit.Count == 0 ? null : new Point(lit.Average(point => point.X), lit.Average(point => point.Y));
    }

    IEnumerable<Point> Lit()
    {
        var picture = _window.CaptureRenderedFrame()!;
        using var pixels = ((WriteableBitmap)picture).Lock();
        // Rows are copied by RowBytes, which may be more than four bytes per pixel times the
        // width, so each row starts at its own offset.
        var row = new byte[pixels.RowBytes];
        var lit = new List<Point>();
        for (var y = 0; y < pixels.Size.Height; y++)
        {
            System.Runtime.InteropServices.Marshal.Copy(pixels.Address + y * pixels.RowBytes, row, 0, row.Length);
            for (var x = 0; x < pixels.Size.Width; x++)
                if (row[4 * x] + row[4 * x + 1] + row[4 * x + 2] > 60)
                    lit.Add(new Point(x, y));
        }
        return lit;
    }
}
