using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Collection;

public enum ETileClickedType
{
    Reward = 0,
    ComingSoon = 1,
    Undiscovered = 2,
}

/// <summary>Tells for a moment why a tile doesn't open. It keeps its size at every zoom.</summary>
public partial class CollectionTileClickedMessaging : UserControl
{
    const double ActiveTimer = 2.5, StageMargin = 48, TipMargin = 80;

    [Inject] readonly Frames _frames = null!;

    readonly TranslateTransform _place = new(), _tipPlace = new();

    CancellationTokenSource _showing = new();

    public CollectionTileClickedMessaging()
    {
        InitializeComponent();
        (RenderTransform, Tip.RenderTransform, Bubble.Opacity) = (_place, _tipPlace, 0);
    }

    /// <summary>The tile of which it speaks.</summary>
    public Hexagon? Anchor { get; private set; }

    /// <summary>While it is shown, only its words and its time begin anew.</summary>
    public void Show(ETileClickedType type, Hexagon anchor)
    {
        Description.SetTerm(type switch
        {
            ETileClickedType.Reward => "CollectionBoard/RewardTile",
            ETileClickedType.ComingSoon => "CollectionBoard/ComingSoon",
            _ => "CollectionBoard/Undiscovered",
        });
        (Anchor, IsVisible) = (anchor, true);
        _showing.Cancel();
        var token = (_showing = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken())).Token;
        Detached.Run(async () =>
        {
            await Fade(1, token);
            await _frames.Delay(ActiveTimer, token);
            await Fade(0, token);
            Hide();
        });
    }

    public void Hide()
    {
        _showing.Cancel();
        (Anchor, IsVisible, Bubble.Opacity) = (null, false, 0);
    }

    /// <summary>Stands above this place, but stays on the stage as long as its tip can reach it.</summary>
    public void PointAt(Point place, double stageWidth)
    {
        var (half, reach) = (Width / 2, Width / 2 - TipMargin);
        _tipPlace.X = Math.Clamp(place.X - Math.Clamp(place.X, StageMargin + half, stageWidth - StageMargin - half), -reach, reach);
        (_place.X, _place.Y) = (place.X - _tipPlace.X - half, place.Y - Height);
    }

    Task Fade(double opacity, CancellationToken token) => _frames.TweenAsync(Bubble.Opacity, opacity, Durations.Quick, value => Bubble.Opacity = value, token: token);
}
