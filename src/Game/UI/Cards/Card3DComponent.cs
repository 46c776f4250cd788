/*
 * Turns the pointer's place over the card into a tilt and a light position, and sets style classes
 * on request. Moves and the exit both go through Lean, which sets the angles of the transform on
 * Face and the Light of Ground, so both follow the same point. The transitions on that transform
 * ease each new angle in.
 */
using Avalonia.Animation;
using Avalonia.Animation.Easings;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>The card of close-ups: it leans under the pointer, and its foil catches the light.</summary>
public sealed class Card3DComponent : Card2DComponent, ICardComponent
{
    const double LargestTilt = 9;

    readonly Rotate3DTransform _tilt = new()
    {
        Depth = 1600,
        Transitions =
        [
            new DoubleTransition { Property = Rotate3DTransform.AngleXProperty, Duration = Durations.Move, Easing = new CubicEaseOut() },
            new DoubleTransition { Property = Rotate3DTransform.AngleYProperty, Duration = Durations.Move, Easing = new CubicEaseOut() },
        ],
    };

    public Card3DComponent()
    {
        Touch.SetTarget(this, ETouchTarget.SceneObject);
        Face.RenderTransform = _tilt;
        Headshot.Pixels = 512;
        // it comes and goes between places of different size, and is sharp also on its way
        LeastShare = 0.6;
    }

    public void StartCardShineAnim()
    {
        // Adding a class that is already there changes nothing, so it must go first for a repeated
        // call to count as a new start.
        Classes.Remove("shine");
        Classes.Add("shine");
    }

    public void SetIdleMovement(bool isIdle)
    {
        Classes.Remove("idle");
        Classes.Set("idle", isIdle);
    }

    public void SetAnimatorEnabled(bool isEnabled) => Classes.Set("frozen", !isEnabled);

    protected override void OnPointerMoved(PointerEventArgs e)
    {
        base.OnPointerMoved(e);
        var place = e.GetPosition(this);
        Lean(place.X / Bounds.Width, place.Y / Bounds.Height);
    }

    protected override void OnPointerExited(PointerEventArgs e)
    {
        base.OnPointerExited(e);
        // Lean also moves the light, to 0.5 here, so the resting light has to be set after it.
        Lean(0.5, 0.5);
        Ground.Light = CardGround.RestingLight;
    }

    /// <summary>
    /// Takes shares of the card's size. The right edge, x = 1, gives AngleY (1 - 0.5) * 2 * 9 = 9,
    /// the top edge, y = 0, gives AngleX 9, and the middle gives 0 for both.
    /// </summary>
    void Lean(double x, double y)
    {
        Ground.Light = x;
        _tilt.AngleY = (x - 0.5) * 2 * LargestTilt;
        _tilt.AngleX = (0.5 - y) * 2 * LargestTilt;
    }
}
