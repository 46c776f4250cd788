using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.Social;

/// <summary>A deed has counted for the partner event: its tile comes by, wherever the player is.</summary>
public partial class LeaderboardEventToastNotifComponent : UserControl
{
    const double DelayBeforeRemoving = 1;

    [Inject] readonly Frames _frames = null!;

    public LeaderboardEventToastNotifComponent() => InitializeComponent();

    /// <summary>Ends when the toast has gone, whatever the reason.</summary>
    public async Task Play()
    {
        var touched = new TaskCompletionSource();
        Toast.Click += (_, _) => touched.TrySetResult();
        Widget.Init(this.LifetimeToken(), isHome: false);
        await await Task.WhenAny(Cheer(), touched.Task);
        await new Animator(this, _frames).PlayAsync("outro", Durations.Quick);
        this.Destroy();
    }

    async Task Cheer()
    {
        await Widget.PlayIn();
        await Widget.PlayGainPts();
        await _frames.Delay(DelayBeforeRemoving, this.LifetimeToken());
    }
}
