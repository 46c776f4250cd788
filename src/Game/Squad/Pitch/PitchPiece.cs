using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;

namespace Velmora.Game.Squad;

/// <summary>Something of a card's size that glides over the pitch. Only its transform changes, so a move costs no layout.</summary>
public class PitchPiece : Panel
{
    public static readonly Size CardSize = new(272, 385);

    readonly MatrixTransform _transform = new();
    readonly Spring _x = new(0, 0.3), _y = new(0, 0.3), _scale = new(1, 0.002);

    public PitchPiece()
    {
        (Width, Height) = (CardSize.Width, CardSize.Height);
        RenderTransform = _transform;
    }

    /// <summary>Where its middle is now.</summary>
    public Point Position => new(_x.Value, _y.Value);

    /// <summary>Where its middle is going.</summary>
    public Point Target => new(_x.Target, _y.Target);

    public virtual bool IsAtRest => _x.IsAtRest && _y.IsAtRest && _scale.IsAtRest;

    protected Vector Speed => new(_x.Speed, _y.Speed);

    /// <summary>Seconds of one swing.</summary>
    protected virtual double Swing => Durations.Reveal.TotalSeconds * 0.8;

    protected virtual Matrix Deformation => Matrix.Identity;

    public void GlideTo(Point place, double scale) => (_x.Target, _y.Target, _scale.Target) = (place.X, place.Y, scale);

    /// <summary>Puts it somewhere from where it glides on.</summary>
    public void StartAt(Point place, double scale)
    {
        _x.Jump(place.X);
        _y.Jump(place.Y);
        _scale.Jump(scale);
        Show();
    }

    public virtual void Step(double seconds)
    {
        _x.Step(seconds, Swing);
        _y.Step(seconds, Swing);
        _scale.Step(seconds, Durations.Move.TotalSeconds);
        Show();
    }

    void Show() => _transform.Matrix =
        Matrix.CreateScale(_scale.Value, _scale.Value) * Deformation * Matrix.CreateTranslation(_x.Value - Width / 2, _y.Value - Height / 2);
}
