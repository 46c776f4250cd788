using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Rewards;

/// <summary>Lies over a screen and lets currency fly across it: a handful scatters where it was won, then goes home piece by piece.</summary>
public sealed class RewardRedeemCurrencyFly : Canvas
{
    const int Pieces = 9;
    const double PieceSize = 92;
    const double Scatter = 150;
    const double SecondsBetweenPieces = 0.06;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public RewardRedeemCurrencyFly() => IsHitTestVisible = false;

    /// <summary>Flies for what is no currency, such as the points of the week.</summary>
    public IImage? WantedSprite { get; set; }

    /// <summary>Ends when the last piece has arrived. Both places are in this control's own units.</summary>
    public Task CurrencyFly(Point start, Point end, CurrencyType currency) =>
        Task.WhenAll(Enumerable.Range(0, Pieces).Select(number => FlyPiece(number, start, end, currency)));

    async Task FlyPiece(int number, Point start, Point end, CurrencyType currency)
    {
        var place = new TranslateTransform();
        var picture = (currency == CurrencyType.None ? WantedSprite : null) ?? RewardUtils.GetCurrencySprite(currency);
        var piece = new Image { Source = picture, Width = PieceSize, Height = PieceSize, RenderTransform = place };
        // two currencies from one place must not cover each other
        var angle = number * 2.4 + (int)currency * 0.6;
        var aside = start + new Point(Math.Cos(angle), Math.Sin(angle)) * Scatter * Math.Sqrt((number + 1.0) / Pieces);
        Children.Add(piece);
        try
        {
            await Move(place, start, aside, Durations.Move, new CubicEaseOut());
            await _frames.Delay(Durations.Move > TimeSpan.Zero ? number * SecondsBetweenPieces : 0, this.LifetimeToken());
            await Move(place, aside, end, Durations.Reveal, new CubicEaseIn());
            // set for each piece: another currency may be in the air too
            _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_CURRENCYTYPE, SoundOf(currency));
            _sounds.Post("AUE_UI_REWARD_GLOBAL_CURRENCYINTOWALLET");
        }
        finally
        {
            Children.Remove(piece);
        }
    }

    static string SoundOf(CurrencyType currency) => currency switch
    {
        CurrencyType.COINS => "COINS",
        CurrencyType.GEMS => "GEMS",
        CurrencyType.None or CurrencyType.XP => "XP",
        _ => "TALENTTOKENS",
    };

    Task Move(TranslateTransform place, Point from, Point to, TimeSpan length, Easing easing) => _frames.TweenAsync(0, 1, length, share =>
        (place.X, place.Y) = (from.X + (to.X - from.X) * share - PieceSize / 2, from.Y + (to.Y - from.Y) * share - PieceSize / 2), easing, this.LifetimeToken());
}
