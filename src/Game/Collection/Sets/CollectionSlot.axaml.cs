using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Collection;

public enum ESlotContent
{
    Nothing,

    /// <summary>A card that the set asks for by name, and that the player doesn't have.</summary>
    Wanted,

    /// <summary>A card of his that could be placed here.</summary>
    Candidate,
    Placed,
}

/// <summary>One place of a set.</summary>
public partial class CollectionSlot : UserControl
{
    static readonly TimeSpan HalfBounce = TimeSpan.FromSeconds(0.2);

    [Inject] readonly Frames _frames = null!;

    readonly ScaleTransform _scale = new();

    public CollectionSlot()
    {
        InitializeComponent();
        Body.RenderTransform = _scale;
    }

    public ESlotContent Holds { get; private set; }

    public UserFootballer? Footballer { get; private set; }

    /// <param name="isWaiting">The player has come to place this card.</param>
    public void Show(ESlotContent content, UserFootballer? footballer, bool isWaiting = false)
    {
        var isSame = content == Holds && footballer?.FootballerId == Footballer?.FootballerId;
        (Holds, Footballer) = (content, footballer);
        Place.IsVisible = content == ESlotContent.Candidate;
        Tick.IsVisible = content == ESlotContent.Placed;
        (CardButton.IsVisible, Signs.IsVisible) = (footballer != null, footballer == null);
        CardButton.IsHitTestVisible = CardButton.Focusable = content != ESlotContent.Wanted;
        Classes.Set("candidate", content == ESlotContent.Candidate);
        Classes.Set("wanted", content == ESlotContent.Wanted);
        Classes.Set("CardShineLoop", isWaiting);
        if (footballer == null)
        {
            Holder.ReleaseCard();
            return;
        }
        if (isSame) Holder.Card!.SetData(footballer, showCollectionIcon: true);
        else Holder.CreateCard(footballer, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon: true).HideStaminaInjuryGauges();
        if (content == ESlotContent.Wanted) Holder.Card!.GreyCard();
    }

    /// <param name="sprite">The sign of the event to which the set belongs, if there is one.</param>
    public void SetEmptySlotSprite(IImage? sprite) => EventSign.Source = sprite;

    /// <summary>Ends when the card has come down.</summary>
    public async Task PlayPlacement(bool isLastCard)
    {
        ZIndex = 1;
        await new Animator(this, _frames).PlayAsync(isLastCard ? "Placed_LastCard" : "Placed_SingleSet", isLastCard ? Durations.Reveal : Durations.Move);
        ZIndex = 0;
    }

    /// <summary>Grows or shrinks, and comes back. However it ends, the slot has its own size again.</summary>
    public async Task Bounce(double scale, Easing back, CancellationToken token)
    {
        try
        {
            await _frames.TweenAsync(_scale.ScaleX, scale, HalfBounce, SetScale, new ExponentialEaseOut(), token);
            await _frames.TweenAsync(scale, 1, HalfBounce, SetScale, back, token);
        }
        finally
        {
            SetScale(1);
        }
    }

    public void TriggerCardShine() => Holder.Card?.StartCardShineAnim();

    void SetScale(double scale) => _scale.ScaleX = _scale.ScaleY = scale;
}
