using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>One card of an opening, with two sides. It begins face down.</summary>
public partial class CardRevealComponent : Panel
{
    readonly ScaleTransform _size = new();
    readonly Rotate3DTransform _turn = new() { Depth = 2600 };
    readonly RotateTransform _lean = new();
    readonly TranslateTransform _place = new();

    public CardRevealComponent()
    {
        InitializeComponent();
        RenderTransform = new TransformGroup { Children = { _size, _turn, _lean, _place } };
        Turn(0);
        Heat(0);
    }

    public CardData CardData { get; private set; } = null!;

    public RevealStyle Style => RevealStyle.Of(CardData);

    /// <summary>Its edition brings effects of its own.</summary>
    public bool HasVfx => EditionLook.TryFindEdition(CardData.Template)?.Effect != null;

    public CardPose Pose
    {
        get => new(new(_place.X, _place.Y), _size.ScaleX, _lean.Angle);
        set => (_place.X, _place.Y, _size.ScaleX, _size.ScaleY, _lean.Angle) = (value.Offset.X, value.Offset.Y, value.Size, value.Size, value.Lean);
    }

    public void SetCard(CardData card, bool showCollectionIcon)
    {
        CardData = card;
        CardContainer.CreateNewCard(card, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon);
        Rim.Fill = Style.Brush;
        Ember.Fill = CardLook.Shine(Style.Color);
    }

    /// <summary>The back begins to glow in the colour of the rarity.</summary>
    public void Heat(double share) => (Rim.Opacity, Ember.Opacity, Lines.Opacity) = (share, share * share, double.Lerp(0.5, 0.9, share));

    public void Whiten(double share) => Flash.Opacity = share;

    /// <summary>The back shows as long as the card spins; the face only in the last quarter turn.</summary>
    /// <param name="share">1 is face up.</param>
    public void Turn(double share, int spins = 0)
    {
        var whole = 180 + 360 * spins;
        var angle = whole * share;
        var showsFace = angle > whole - 90;
        _turn.AngleY = (angle + 90) % 180 - 90;
        Back.IsVisible = !showsFace;
        // the face is laid out all along, so that its picture is ready when it shows
        CardContainer.Opacity = showsFace ? 1 : 0;
    }

    public void Shine() => CardContainer.Card?.StartCardShineAnim();
}

/// <param name="Offset">From the place in the light.</param>
/// <param name="Lean">In degrees.</param>
public readonly record struct CardPose(Vector Offset, double Size = 1, double Lean = 0)
{
    public CardPose Towards(CardPose goal, double share) =>
        new(Offset + (goal.Offset - Offset) * share, double.Lerp(Size, goal.Size, share), double.Lerp(Lean, goal.Lean, share));
}
