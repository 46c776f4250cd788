using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Its content follows the swipes of an <see cref="InputSwipeHandler"/>: it goes along, comes back, or leaves.</summary>
public class SwipableObject : Decorator
{
    /// <summary>How far it goes along until the swipe counts, in units of the stage.</summary>
    const double Reach = 260;

    /// <summary>From here on it is out of sight.</summary>
    const double Away = 1800;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    Vector _place;
    CancellationTokenSource _motion = new();

    /// <summary>It has left to this side. <see cref="ComeBack"/> brings it, or what takes its place.</summary>
    public event Action<ESwipeDirection>? SwipeAnimCompleted;

    public void Follow(InputSwipeHandler handler)
    {
        handler.Swiping += progress =>
        {
            Stop();
            MoveTo(progress * Reach);
        };
        handler.Swiped += direction => Detached.Run(() => Leave(direction));
    }

    /// <summary>Stands in its place again, at once.</summary>
    public void ComeBack()
    {
        Stop();
        MoveTo(default);
    }

    async Task Leave(ESwipeDirection? direction)
    {
        Stop();
        var target = direction switch
        {
            ESwipeDirection.Right => new Vector(Away, 0),
            ESwipeDirection.Left => new Vector(-Away, 0),
            ESwipeDirection.Up => new Vector(0, -Away),
            _ => default,
        };
        var start = _place;
        Easing easing = direction == null ? new CubicEaseOut() : new CubicEaseIn();
        await _frames.TweenAsync(0, 1, Durations.Move, share => MoveTo(start + (target - start) * share), easing, _motion.Token);
        if (direction is not { } side) return;
        _bus.Publish(new SwipeAnimCompleted(side));
        SwipeAnimCompleted?.Invoke(side);
    }

    void Stop()
    {
        _motion.Cancel();
        _motion = new();
    }

    void MoveTo(Vector place)
    {
        _place = place;
        RenderTransform = new TransformGroup { Children = { new RotateTransform(place.X / 60), new TranslateTransform(place.X, place.Y) } };
    }
}
