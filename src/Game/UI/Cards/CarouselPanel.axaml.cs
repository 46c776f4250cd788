using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Shows cards three at a time, one of them in front. It turns once through all of them, then rests; a pull to the left turns it on.</summary>
public partial class CarouselPanel : UserControl, IDisposable
{
    const double SecondsBetweenSteps = 2;

    /// <summary>The places of the slots, from the one in front on.</summary>
    static readonly string[] Places = ["front", "waiting", "off"];

    [Inject] readonly Frames _frames = null!;

    IReadOnlyList<UserFootballer> _cards = [];
    Action<UserFootballer>? _onClick;
    CancellationTokenSource _rotation = new();
    int _steps;

    public CarouselPanel()
    {
        InitializeComponent();
        foreach (var button in Slots.Children.Select(ButtonOf))
            button.Click += (_, _) => _onClick?.Invoke(((Card3DComponent)button.Content!).FootballerData!);
        Swipes.Swiped += direction =>
        {
            if (direction == null || _cards.Count == 0) return;
            _rotation.Cancel();
            GoNextCard();
        };
    }

    public bool CanSwipe { get => Swipes.UseSwipeLeft; set => Swipes.UseSwipeLeft = value; }

    /// <summary>Off for cards that nobody owns: they have no stamina.</summary>
    public bool ShowsCondition { get; set; } = true;

    public Card3DComponent FrontCard => CardAt(0);

    /// <param name="onClick">Without it the cards can't be pressed.</param>
    public void Init(IReadOnlyList<UserFootballer> cards, Action<UserFootballer>? onClick = null)
    {
        Dispose();
        if (cards.Count is > 0 and < 3) TinyLog.Error("Carrousel needs 3 cards to work");
        if (cards.Count < 3) return;
        (_cards, _onClick, _steps) = (cards, onClick, 0);
        for (var place = 0; place < Places.Length; place++) Show(place, cards[place]);
        foreach (var slot in Slots.Children) (slot.IsHitTestVisible, ButtonOf(slot).Focusable) = (onClick != null || CanSwipe, onClick != null);
        _rotation = new();
        Detached.Run(() => Rotate(_rotation.Token));
    }

    /// <summary>Takes the cards away.</summary>
    public void Dispose()
    {
        _rotation.Cancel();
        (_cards, _onClick) = ([], null);
        foreach (var slot in Slots.Children)
        {
            slot.Classes.RemoveAll(Places);
            slot.IsHitTestVisible = false;
        }
    }

    static Button ButtonOf(Control slot) => (Button)((Decorator)slot).Child!;

    Control SlotAt(int place) => Slots.Children[(_steps + place) % Places.Length];

    Card3DComponent CardAt(int place) => (Card3DComponent)ButtonOf(SlotAt(place)).Content!;

    void Show(int place, UserFootballer footballer)
    {
        CardAt(place).SetData(footballer, showCollectionIcon: true);
        if (!ShowsCondition) CardAt(place).HideStaminaInjuryGauges();
    }

    async Task Rotate(CancellationToken token)
    {
        // the slots must have been laid out, or they would jump to their places
        await _frames.Next(token);
        Arrange();
        FrontCard.StartCardShineAnim();
        while (_steps < _cards.Count)
        {
            await _frames.Delay(SecondsBetweenSteps, token);
            // a card doesn't run from the player who reaches for it
            if (IsEffectivelyVisible && !IsPointerOver && !IsKeyboardFocusWithin) GoNextCard();
        }
    }

    /// <summary>The slot that passes behind the others takes the next card.</summary>
    void GoNextCard()
    {
        _steps++;
        Show(1, _cards[(_steps + 1) % _cards.Count]);
        Arrange();
    }

    /// <summary>No slot is without a place for a moment: it would begin to fade.</summary>
    void Arrange()
    {
        foreach (var (place, look) in Places.Index())
        {
            SlotAt(place).Classes.Set(look, true);
            SlotAt(place).Classes.RemoveAll(Places.Where(other => other != look));
        }
    }
}
