/*
 * Shows the tick at once through Init or stamps it on through Activate, which uses the choice last
 * made with SetAnimate and raises Finished at the end.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>The tick on a reward that was claimed.</summary>
public partial class CollectedRewardCheckmark : Border, IInjected
{
    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _size = new();

    Animator _animator = null!;
    bool _animates = true;

    public CollectedRewardCheckmark()
    {
        InitializeComponent();
        RenderTransform = _size;
    }

    /// <summary>The tick that was activated lies in its place.</summary>
    public event Action? Finished;

    public void OnInjected() => _animator = new Animator(this, _frames);

    /// <summary>There or not, without a movement.</summary>
    public void Init(bool isActive) => IsVisible = isActive;

    public void SetAnimate(bool animate) => _animates = animate;

    public void Activate()
    {
        // A tick that is already there isn't stamped again, and Finished isn't raised for it.
        if (IsVisible) return;
        IsVisible = true;
        Detached.Run(Stamp);
    }

    async Task Stamp()
    {
        // Shrinks while it fades in: at share 0.5 the scale is 2.4 - 1.4 * 0.25 = 2.05, at 1
        // exactly 1.
        await _animator.PlayAsync("stamp", _animates ? Durations.Move : TimeSpan.Zero, share =>
            (_size.ScaleX, _size.ScaleY, Opacity) = (2.4 - 1.4 * share * share, 2.4 - 1.4 * share * share, share), _frames);
        Finished?.Invoke();
    }
}
