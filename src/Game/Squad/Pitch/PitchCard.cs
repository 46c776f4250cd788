using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>A card on the pitch. Lifted, it trails the pointer and leans into its way, and its shadow falls far below it.</summary>
public sealed class PitchCard : PitchPiece
{
    /// <summary>Radians, reached at <see cref="FastSpeed"/>.</summary>
    const double LargestLean = 0.26;

    const double FastSpeed = 2400;
    const double LargestStretch = 0.05;

    readonly Border _shadow = new() { Classes = { "shadow" }, Opacity = 0 };
    readonly Spring _lean = new(0, 0.002), _lift = new(0, 0.01);

    public PitchCard(ICardComponent card)
    {
        Card = card;
        Children.AddRange([_shadow, new Border { Classes = { "focus" } }, card.SceneObject]);
    }

    public ICardComponent Card { get; }

    public string? FootballerId => Card.FootballerData?.FootballerId;

    public bool IsHeld
    {
        get;
        set
        {
            field = value;
            _lift.Target = value ? 1 : 0;
            Card.SetReveal(value);
            Card.SetDropShadow(!value);
            ShowHeight();
        }
    }

    public override bool IsAtRest => base.IsAtRest && _lean.IsAtRest && _lift.IsAtRest;

    protected override double Swing => IsHeld ? Durations.Move.TotalSeconds * 0.7 : base.Swing;

    protected override Matrix Deformation
    {
        get
        {
            var stretch = LargestStretch * Math.Tanh(Math.Abs(Speed.Y) / FastSpeed);
            return Matrix.CreateScale(1 - stretch, 1 + stretch) * Matrix.CreateRotation(_lean.Value);
        }
    }

    public override void Step(double seconds)
    {
        _lean.Target = LargestLean * Math.Tanh(Speed.X / FastSpeed) * (IsHeld ? 1 : 0.4);
        _lean.Step(seconds, Durations.Move.TotalSeconds);
        _lift.Step(seconds, Durations.Reveal.TotalSeconds);
        base.Step(seconds);
        ShowHeight();
    }

    /// <summary>Until it has come down, it stays above the other cards and the frames of the slots.</summary>
    void ShowHeight()
    {
        _shadow.Opacity = Math.Clamp(_lift.Value, 0, 1);
        ZIndex = IsHeld ? 3 : _lift.Value > 0.1 ? 2 : 0;
    }
}
