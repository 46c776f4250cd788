/*
 * Decides what each place of the open set shows, and animates a card that lands there. Init clears
 * the slots and picks as many as the set needs; Fill may then run repeatedly, matching cards with
 * slots by what those already hold. PlaceCard marks a slot as placed at once and leaves the
 * movement, sound and particles to Land, without waiting for it. Land and its bounces stop by the
 * token of _animations, which Clear cancels and replaces.
 */
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>The places of the open set, and what each of them shows.</summary>
public partial class CollectionSlotPanel : UserControl
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    CancellationTokenSource _animations = new();
    Set _set = new();
    string? _waitingId;

    public CollectionSlotPanel()
    {
        InitializeComponent();
        foreach (var (place, slot) in AllSlots.Index())
        {
            slot.Number.Text = $"{place + 1}";
            slot.Place.Click += (_, _) => PlacePressed?.Invoke(slot);
            slot.CardButton.Click += (_, _) => CardPressed?.Invoke(slot.Footballer!);
        }
    }

    public event Action<CollectionSlot>? PlacePressed;
    public event Action<UserFootballer>? CardPressed;

    public IReadOnlyList<CollectionSlot> Slots { get; private set; } = [];

    IEnumerable<CollectionSlot> AllSlots => Rows.Children.Cast<CollectionSlot>();

    /// <summary>The places are empty until <see cref="Fill"/>.</summary>
    /// <param name="waiting">The card that the player has come to place.</param>
    public void Init(Set set, UserFootballer? waiting)
    {
        Clear();
        (_set, _waitingId, Slots) = (set, waiting?.FootballerId, [.. AllSlots.Take(set.AmountOfCards)]);
        Rows.Classes.Set("few", set.AmountOfCards <= 3);
        var isOfEvent = _stage.TryGetCurrentStageEventData(out var stage) && stage.SpecificRewardTiletId == _collection.GetRewardTileIdOfSpecificSet(set.Id);
        foreach (var slot in AllSlots)
        {
            slot.IsVisible = Slots.Contains(slot);
            slot.SetEmptySlotSprite(isOfEvent ? stage!.CollectionSetEmptySlotSprite?.Image : null);
        }
    }

    /// <summary>Placed cards come first, then those that could be placed, then those asked for by name; no footballer twice. What is shown already keeps its place.</summary>
    public void Fill(IReadOnlyList<UserFootballer> placed, IReadOnlyList<UserFootballer> candidates)
    {
        // DistinctBy keeps the first of equals, so a placed card beats a candidate, and a
        // candidate beats a wish, of the same player and edition. The waiting card sorts first
        // among candidates because false comes before true, which helps it survive the cut by
        // Take: with 5 places, 2 placed cards and 6 different candidates, only the first 3
        // candidates are shown.
        var shown = placed.Select(card => (Content: ESlotContent.Placed, Card: card))
            .Concat(candidates.OrderBy(card => card.FootballerId != _waitingId).Select(card => (Content: ESlotContent.Candidate, Card: card)))
            .Concat(_set.SpecificPlayers.Select(wanted => (Content: ESlotContent.Wanted, Card: DataUtil.ParseCollectionSpecificPlayerInFootballerData(wanted))))
            .DistinctBy(one => (one.Card.CardData.Player.Id, one.Card.CardData.Edition)).Take(Slots.Count).ToList();
        // Slots whose content is no longer in the list. Those still marked as placed come first,
        // and so do placed cards in shown, so a placed card that no slot holds yet takes over such
        // a slot before an empty one.
        var free = Slots.Where(slot => !shown.Exists(one => Shows(slot, one.Content, one.Card))).OrderBy(slot => slot.Holds != ESlotContent.Placed).ToList();
        foreach (var (content, card) in shown)
        {
            var slot = Slots.FirstOrDefault(one => Shows(one, content, card)) ?? free[0];
            free.Remove(slot);
            slot.Show(content, card, isWaiting: content == ESlotContent.Candidate && card.FootballerId == _waitingId);
        }
        foreach (var slot in free) slot.Show(ESlotContent.Nothing, null);

        static bool Shows(CollectionSlot slot, ESlotContent content, UserFootballer card) => slot.Holds == content && slot.Footballer?.FootballerId == card.FootballerId;
    }

    /// <summary>The card comes down where its footballer is shown, or else on the first place that has no placed card.</summary>
    public void PlaceCard(UserFootballer card)
    {
        var free = Slots.Where(slot => slot.Holds != ESlotContent.Placed).ToList();
        if ((free.Find(one => one.Footballer != null && DataUtil.AreFootballersDuplicates(one.Footballer, card)) ?? free.FirstOrDefault()) is not { } slot) return;
        slot.Show(ESlotContent.Placed, card);
        // The list of free slots was made before Show, so it still counts the one just filled: a
        // count of 1 means that this card closes the last gap.
        Detached.Run(() => Land(slot, isLastCard: free.Count == 1, _animations.Token));
    }

    /// <summary>Ends what moves, and gives the cards back to their pool.</summary>
    public void Clear()
    {
        _animations.Cancel();
        _animations = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken());
        Particles.Clear();
        foreach (var slot in AllSlots) slot.Show(ESlotContent.Nothing, null);
    }

    async Task Land(CollectionSlot slot, bool isLastCard, CancellationToken token)
    {
        await slot.PlayPlacement(isLastCard);
        // PlayPlacement takes no token, so a Clear during it is noticed here, before sound and
        // particles start for a set that is gone.
        token.ThrowIfCancellationRequested();
        _sounds.Post(isLastCard ? "AUE_UI_COLLECTIONBOARD_SETCOMPLETED" : "AUE_UI_COLLECTIONBOARD_CARDPLACED");
        Particles.Play(isLastCard ? Bursts.Confetti : Bursts.Sparks, slot.Body.MiddleIn(Particles));
        await (isLastCard ? Ripple(slot, token) : slot.Bounce(0.8, new BackEaseOut(), token));
    }

    /// <summary>From the last card on through all, each a little sooner after the one before.</summary>
    Task Ripple(CollectionSlot first, CancellationToken token)
    {
        List<Task> waves = [];
        var delay = 0.0;
        // Goes round from the slot just filled: with 4 places and the last card on the third, the
        // order is 3, 4, 1, 2.
        foreach (var (step, slot) in Slots.SkipWhile(one => one != first).Concat(Slots.TakeWhile(one => one != first)).Index())
        {
            waves.Add(Wave(slot, delay));
            // The gaps shrink by 0.01 each time, so the waves start at 0, 0.075, 0.14 and 0.195
            // seconds. The gap stays above zero up to step 7, where it is 0.005.
            delay += 0.075 - 0.01 * step;
        }
        return Task.WhenAll(waves);

        async Task Wave(CollectionSlot slot, double start)
        {
            await _frames.Delay(start, token);
            await slot.Bounce(1.3, new QuarticEaseIn(), token);
            slot.TriggerCardShine();
        }
    }
}
