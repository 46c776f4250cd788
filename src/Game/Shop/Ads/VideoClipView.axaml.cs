/*
 * Plays a five-second clip of a ball being shot, beside a countdown. Play runs both and answers
 * whether the end was reached; the close button destroys the view, which cancels them.
 */
using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

/// <summary>Stands where an advert would: a ball bounces in, and is shot into the corner.</summary>
public partial class VideoClipView : VelmoraBaseView
{
    const double Seconds = 5;
    const double BallSpin = 0.012;

    static readonly Point Start = new(-120, 1885), Spot = new(620, 1885), Corner = new(1070, 1120), Ground = new(1050, 1360);

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    public VideoClipView()
    {
        InitializeComponent();
        Place(Start, 1);
    }

    /// <summary>False when it was closed before its end.</summary>
    public async Task<bool> Play()
    {
        var token = CloseCancellationToken;
        try
        {
            // The ball's moves take 2 + 0.6 + 0.5 + 0.9 = 4 seconds, so the countdown decides when
            // this ends.
            await Task.WhenAll(Score(token), _frames.TweenAsync(0, 1, TimeSpan.FromSeconds(Seconds), ShowTime, token: token));
        }
        catch (OperationCanceledException)
        {
            return false;
        }
        // From here the caller takes the view down, so the player can't close it meanwhile.
        Close.IsEnabled = false;
        return true;
    }

    protected override void OnInjected()
    {
        ShowTime(0);
        Close.Click += (_, _) => Detached.Run(() => _views.DestroyViewAsync(this));
    }

    async Task Score(CancellationToken token)
    {
        // The cosine is zero at shares 1/7, 3/7, 5/7 and 1: the ball touches the ground four
        // times, and 1 - share lowers each bounce.
        await Move(2, new SineEaseOut(), share => Place(Between(Start, Spot, share, lift: 360 * (1 - share) * Math.Abs(Math.Cos(3.5 * Math.PI * share))), 1));
        _sounds.Post("AUE_MATCH_EVENT_KICKOFFWHISTLE");
        await _frames.Delay(0.6, token);
        _sounds.Post("AUE_MATCH_EVENT_SHOT");
        // Shrinks the ball from 1 to 0.42 as it flies away; the fall afterwards keeps that size.
        await Move(0.5, new QuadraticEaseOut(), share => Place(Between(Spot, Corner, share, lift: 160 * Math.Sin(Math.PI * share)), 1 - 0.58 * share));
        _sounds.Post("AUE_MATCH_EVENT_GOAL");
        Cheer.Classes.Add("scored");
        await Move(0.9, new BounceEaseOut(), share => Place(Between(Corner, Ground, share, lift: 0), 0.42));

        Task Move(double seconds, Easing easing, Action<double> step) => _frames.TweenAsync(0, 1, TimeSpan.FromSeconds(seconds), step, easing, token);
    }

    /// <summary>
    /// The lift is subtracted because y grows downwards.
    /// </summary>
    static Point Between(Point from, Point to, double share, double lift) => from + (to - from) * share - new Point(0, lift);

    /// <summary>
    /// Turning and scaling come before the shift, so the ball spins about itself. The angle follows
    /// x: the 740 units of the roll make 8.88 radians, about 1.4 turns.
    /// </summary>
    void Place(Point place, double size) =>
        Ball.RenderTransform = new MatrixTransform(Matrix.CreateRotation(place.X * BallSpin) * Matrix.CreateScale(size, size) * Matrix.CreateTranslation(place.X, place.Y));

    void ShowTime(double share)
    {
        Progress.Value = share;
        // Rounded up: at half time 2.5 seconds are left and 3 is shown, so 0 doesn't appear before
        // the closing text.
        Left.Text = share < 1 ? Terms.Get("MarketMenu/Video_Left", ("PARAM_VALUE", $"{Math.Ceiling(Seconds * (1 - share))}")) : Terms.Get("MarketMenu/Video_Done");
    }
}
