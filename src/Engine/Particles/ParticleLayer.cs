/*
 * Simulates particles in game time and draws them in one batch for each burst. Play adds particles
 * and subscribes Move to the frames unless it's subscribed already; Move runs the actions that are
 * due, advances the particles, drops those past their life and asks for a redraw. Render wraps
 * each batch in a Picture, which copies sides, places and colours when it's made, so that later
 * moves can't change what the drawing thread reads. Clear ends the subscription when nothing flies
 * any more or the control leaves the visual tree.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Rendering.SceneGraph;
using Avalonia.Skia;
using SkiaSharp;

namespace Velmora.Engine;

/// <summary>Confetti, sparks and coins above a screen. It works only while something flies, and lets every press through.</summary>
public sealed class ParticleLayer : Control
{
    /// <summary>What flies to a goal is free for this part of its life.</summary>
    const double FreeFlight = 0.35;

    [Inject] readonly Frames _frames = null!;

    readonly List<Particle> _particles = [];
    readonly List<(double Due, Action Action)> _actions = [];
    IDisposable? _movement;

    public ParticleLayer() => IsHitTestVisible = false;

    /// <param name="goal">Where all of them end up, such as the wallet that the coins belong to.</param>
    public void Play(ParticleBurst burst, Point from, Point? goal = null)
    {
        for (var i = 0; i < burst.Count; i++) _particles.Add(new Particle(burst, from, goal));
        _movement ??= _frames.OnAnimate(Move);
    }

    /// <summary>The action comes once, unless the effect has been cleared away or has burnt out before.</summary>
    public void Play(ParticleBurst burst, Point from, ParticleSystemAction action)
    {
        // Due is absolute game time: asked for at 12 with a time of 0.5, the action runs in the
        // first Move at 12.5 or later.
        _actions.Add((_frames.GameTime + action.Time, action.Action));
        Play(burst, from);
    }

    public void Clear()
    {
        _actions.Clear();
        _particles.Clear();
        _movement?.Dispose();
        _movement = null;
        InvalidateVisual();
    }

    public override void Render(DrawingContext context)
    {
        foreach (var group in _particles.GroupBy(particle => particle.Burst)) context.Custom(new Picture(new Rect(Bounds.Size), group.Key, [.. group]));
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        Clear();
    }

    void Move()
    {
        // FindAll returns a copy, so an action may call Play or Clear. Remove tells whether the
        // entry is still waiting: once an action has cleared the layer, the rest of the copy is
        // skipped.
        foreach (var timed in _actions.FindAll(timed => timed.Due <= _frames.GameTime))
            if (_actions.Remove(timed))
                timed.Action();
        foreach (var particle in _particles) particle.Move(_frames.Delta);
        _particles.RemoveAll(particle => particle.Age >= particle.Life);
        if (_particles.Count == 0) Clear();
        InvalidateVisual();
    }

    sealed class Particle
    {
        readonly Point? _goal;
        readonly Color _color;
        readonly double _spin;
        readonly double _size;
        Vector _speed;
        /// <summary>
        /// The place in free flight. It ignores the goal, which only Place mixes in.
        /// </summary>
        Point _free;
        double _turns = Random.Shared.NextDouble();

        public Particle(ParticleBurst burst, Point from, Point? goal)
        {
            Burst = burst;
            _goal = goal;
            _free = from;
            _color = burst.Colors[Random.Shared.Next(burst.Colors.Count)];
            // The burst's values are upper limits: a size of 30 gives 18 to 30, a speed of 1000
            // gives 250 to 1000, and the spin goes either way.
            _spin = burst.Spin * Between(-1, 1);
            _size = burst.Size * Between(0.6, 1);
            Life = burst.Life * Between(0.6, 1);
            // Y grows downwards, so -90 degrees points up: a spread of 60 gives angles from -120
            // to -60.
            var angle = (burst.Spread * Between(-0.5, 0.5) - 90) * Math.PI / 180;
            _speed = new Vector(Math.Cos(angle), Math.Sin(angle)) * burst.Speed * Between(0.25, 1);
        }

        public ParticleBurst Burst { get; }
        public double Life { get; }
        public double Age { get; private set; }

        public SKRect Side => Burst.Sheet.SideAt(_turns);

        public SKRotationScaleMatrix Place
        {
            get
            {
                // Stays 0 during the free flight, then grows to 1 at the end of life. At 0.675 of
                // the life it is 0.325 / 0.65 = 0.5, and the smooth step below puts the particle
                // halfway between its free place and the goal.
                var way = _goal == null ? 0 : Math.Max(0, (Age / Life - FreeFlight) / (1 - FreeFlight));
                var place = _free + ((_goal ?? _free) - _free) * (way * way * (3 - 2 * way));
                var middle = Burst.Sheet.Size / 2f;
                // Anchored at the middle of the side, so that the particle turns around its own
                // place.
                return SKRotationScaleMatrix.Create((float)_size / Burst.Sheet.Size, (float)(_turns * Math.PI), (float)place.X, (float)place.Y, middle, middle);
            }
        }

        /// <summary>Fades in the last third of its life; what has a goal arrives whole.</summary>
        public SKColor Color
        {
            get
            {
                // The cap holds until two thirds of the life are over; at five sixths the opacity
                // is 0.5.
                var opacity = _goal == null ? Math.Min(1, 3 * (1 - Age / Life)) : 1;
                return new SKColor(_color.R, _color.G, _color.B, (byte)(_color.A * opacity));
            }
        }

        public void Move(double seconds)
        {
            Age += seconds;
            // The exponent makes the braking independent of the frame rate: two steps of 0.01
            // seconds slow a particle as much as one of 0.02.
            _speed = new Vector(_speed.X, _speed.Y + Burst.Gravity * seconds) * Math.Exp(-Burst.Drag * seconds);
            _free += _speed * seconds;
            _turns += _spin * seconds;
        }

        static double Between(double low, double high) => low + (high - low) * Random.Shared.NextDouble();
    }

    /// <summary>The present places of all particles of a burst, drawn in one go on the thread that draws.</summary>
    sealed class Picture(Rect bounds, ParticleBurst burst, Particle[] particles) : ICustomDrawOperation
    {
        readonly SKRect[] _sides = Array.ConvertAll(particles, particle => particle.Side);
        readonly SKRotationScaleMatrix[] _places = Array.ConvertAll(particles, particle => particle.Place);
        readonly SKColor[] _colors = Array.ConvertAll(particles, particle => particle.Color);

        public Rect Bounds => bounds;

        public void Render(ImmediateDrawingContext context)
        {
            if (context.TryGetFeature<ISkiaSharpApiLeaseFeature>() is not { } skia) return;
            using var lease = skia.Lease();
            burst.Sheet.Draw(lease.SkCanvas, _sides, _places, _colors, burst.Glows);
        }

        public bool HitTest(Point p) => false;

        /// <summary>
        /// Never equal to an earlier picture, so the renderer can't keep showing that one instead.
        /// </summary>
        public bool Equals(ICustomDrawOperation? other) => false;

        public void Dispose()
        {
        }
    }
}
