/*
 * Shows how far the start has come and passes the time with tips. Progress events from the bus
 * reach the private Show, which moves the bar, writes the download text and decides whether tips
 * may be shown. RotateTips runs beside it from injection until the lifetime token ends. Both write
 * to LoadingText, and _enableLoadingTips keeps them apart.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>The boot screen: how far the start has come, and something to read meanwhile.</summary>
public partial class PreloaderScreenController : UserControl, IInjected
{
    const int TipCount = 10;
    const double TipSeconds = 5;

    [Inject] readonly Bus _bus = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>
    /// Shuffled once at the start: all ten tips come before one is repeated, and then in the same
    /// order again.
    /// </summary>
    readonly int[] _tips = [.. Enumerable.Range(0, TipCount)];
    bool _enableLoadingTips;
    double _furthest;

    public PreloaderScreenController() => InitializeComponent();

    public void OnInjected()
    {
        var progress = _bus.Subscribe<InitializationProgressEvent>(change => Show(change.ProgressDataNotifier));
        this.LifetimeToken().Register(progress.Dispose);
        // Before RotateTips starts, since it reads the array as it goes.
        Random.Shared.Shuffle(_tips);
        Detached.Run(RotateTips);
    }

    public void Show() => IsVisible = true;

    public void Hide() => IsVisible = false;

    /// <summary>Makes room for the first screen.</summary>
    public void Leave()
    {
        IsHitTestVisible = false;
        Detached.Run(async () =>
        {
            // Presses are let through at once, but the control is destroyed only when the fade has
            // ended.
            await _frames.TweenAsync(1, 0, Durations.Move, opacity => Opacity = opacity);
            this.Destroy();
        });
    }

    void Show(InitializationProgressDataNotifier progress)
    {
        // During a download the text line belongs to the byte count.
        _enableLoadingTips = progress.EnableLoadingTips && !progress.IsDownloadPhase;
        if (progress.IsDownloadPhase) ShowDownload(progress.BytesDownloaded, progress.BytesTotal);
        // steps that run side by side report smaller values in between; a bar that falls back would look broken
        _furthest = Math.Max(_furthest, progress.GlobalProgress);
        // A download fills the bar by its own step. Otherwise the furthest value counts: after
        // 0.6, a report of 0.4 leaves the bar at 0.6.
        LoadingBar.Value = progress.IsDownloadPhase ? progress.CurrentStepProgress : _furthest;
    }

    void ShowDownload(long downloaded, long total)
    {
        // both in the unit of the whole
        var (unit, size) = RemoteAssetManager.GetUnitAndSize(total);
        LoadingText.SetTerm("LoadingMenu/DownloadProgressInfo", ("0", RemoteAssetManager.ToSize(downloaded, unit)), ("1", size), ("2", unit));
        LoadingText.IsVisible = true;
    }

    async Task RotateTips()
    {
        var token = this.LifetimeToken();
        for (var tip = 0; ; tip = (tip + 1) % _tips.Length)
        {
            await _frames.Until(() => _enableLoadingTips, token);
            // The keys run from LoadingPhrase0 to LoadingPhrase9, so a larger TipCount needs more
            // terms.
            LoadingText.SetTerm($"LoadingMenu/LoadingPhrase{_tips[tip]}");
            LoadingText.IsVisible = true;
            await _frames.DelayUnscaled(TipSeconds, token);
        }
    }
}
