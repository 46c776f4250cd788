using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Game.DevTools;

/// <summary>The arrow keys give a card a push about its vertical axis.</summary>
public sealed class CardSpinner
{
    /// <summary>Radians a second that one push adds.</summary>
    const double TorqueAmount = 10;

    /// <summary>With it one push makes one whole turn, so that the card comes to rest as it stood.</summary>
    const double Drag = TorqueAmount / Math.Tau;

    const double NearlyStill = 0.01;

    readonly Rotate3DTransform _turn = new() { Depth = 2400 };
    readonly Control _card;
    readonly Frames _frames;

    double _speed;
    IDisposable? _spinning;

    public CardSpinner(Control card, Frames frames) => (_card, _frames, card.RenderTransform) = (card, frames, _turn);

    public bool TryPush(Key key)
    {
        if (key is not (Key.Left or Key.Right)) return false;
        _speed += key == Key.Right ? TorqueAmount : -TorqueAmount;
        _spinning ??= _frames.OnAnimate(Spin);
        return true;
    }

    void Spin()
    {
        var lost = _speed * (1 - Math.Exp(-Drag * _frames.Delta));
        _speed -= lost;
        _turn.AngleY += double.RadiansToDegrees(lost / Drag);
        if (Math.Abs(_speed) > NearlyStill && _card.IsAlive()) return;
        _spinning?.Dispose();
        (_spinning, _speed, _turn.AngleY) = (null, 0, 0);
    }
}
