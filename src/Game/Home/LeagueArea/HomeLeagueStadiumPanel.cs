using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.Seasons;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The chosen league's ground behind home, in its light. One fades into the next.</summary>
public sealed class HomeLeagueStadiumPanel : Control
{
    const double Horizon = 0.6;
    const double GlowStrength = 0.55;

    static readonly PixelSize Sharpness = new(720, 1280);
    static readonly Rect GlowArea = new(-80, 700, 1600, 1400);

    [Inject] readonly QuickMatchVisualConfig _visuals = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>Held, so that turning back costs nothing.</summary>
    readonly Dictionary<string, Task<Bitmap>> _loaded = [];

    Front? _leaving;
    Front? _coming;
    CancellationTokenSource _transition = new();

    /// <summary>How much of the coming ground is seen, from 0 to 1.</summary>
    double _blend;

    /// <summary>The seed of the ground that is shown, or faded to.</summary>
    public string? Stadium => _coming?.Seed;

    public Task ShowStadium(LeagueConfig? league) => ShowStadium(_visuals.GetVisualConfigForLeague(league?.Name));

    public override void Render(DrawingContext context)
    {
        if (_blend < 1) Draw(context, _leaving, 1);
        Draw(context, _coming, _blend);
    }

    async Task ShowStadium(QuickMatchVisualConfig.VisualConfig visual)
    {
        _transition.Cancel();
        var token = (_transition = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken())).Token;
        var seed = visual.HomeScreenStadium;
        if (!_loaded.TryGetValue(seed, out var loading)) _loaded[seed] = loading = Pictures.StadiumAsync(seed, Sharpness, Horizon);
        // a first ground that is at hand is there at once
        var isAtOnce = _coming == null && loading.IsCompleted;
        var picture = await loading.WaitAsync(token);
        if (seed != Stadium)
        {
            // the new one takes the place of the one that was leaving, as far as that is still seen
            _blend = _coming == null ? 0 : 1 - _blend;
            (_leaving, _coming) = (_coming, new(seed, picture, CardLook.Shine(visual.GlowColor)));
        }
        await _frames.TweenAsync(_blend, 1, isAtOnce ? TimeSpan.Zero : Durations.Reveal, Blend, token: token);
    }

    void Blend(double share)
    {
        _blend = share;
        InvalidateVisual();
    }

    void Draw(DrawingContext context, Front? front, double opacity)
    {
        if (front == null) return;
        using (context.PushOpacity(opacity)) context.DrawImage(front.Picture, new Rect(Bounds.Size));
        using (context.PushOpacity(opacity * GlowStrength)) context.DrawRectangle(front.Glow, null, GlowArea);
    }

    sealed record Front(string Seed, Bitmap Picture, IBrush Glow);
}
