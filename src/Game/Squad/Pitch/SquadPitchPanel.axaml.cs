using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>A squad in its four lanes. It shows its <see cref="Formation"/>: whatever changes there, cards and slots glide to their new places.</summary>
public partial class SquadPitchPanel : Canvas, IDisposable
{
    const double Side = 28, WidestStep = 420, Gap = 26;
    const double HeldScale = 1.14, PointedScale = 1.04, YieldingScale = 0.93;

    /// <summary>A new card comes down from this far above its place.</summary>
    static readonly Vector Entrance = new(0, -70);

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly SquadStateController _state = null!;
    [Inject] readonly VelmoraPoolingService _pools = null!;
    [Inject] readonly Frames _frames = null!;

    readonly Dictionary<PitchSlot, SquadBuildingSlotComponent> _slots = [];
    readonly List<PitchCard> _cards = [];
    IDisposable? _motion;

    public SquadPitchPanel() => InitializeComponent();

    /// <summary>There from the first <see cref="LineUp"/> on.</summary>
    public Formation Formation { get; private set; } = null!;

    public UserSquad? UserSquad { get; private set; }

    public IReadOnlyList<PitchCard> Cards => _cards;

    public IEnumerable<ICardComponent> CardList => _cards.Select(card => card.Card);

    /// <summary>The slot over which a held card hangs.</summary>
    public PitchSlot? HoveredSlot
    {
        get;
        set
        {
            field = value;
            RefreshSlots();
        }
    }

    double LaneHeight => Height / Formation.SlotMatrix.Count;

    /// <summary>Shows the stored squad, or before a match the opponent's. Cards that stay on the pitch are kept.</summary>
    public async Task LineUp()
    {
        var areas = await _squad.GetPitchAreas();
        this.LifetimeToken().ThrowIfCancellationRequested();
        if (_slots.Count == 0) PopulateLanes(areas);
        UserSquad = _state.IsHomeSquad ? _player.GetPlayerSquad() : _player.GetOpponentSquad();
        Formation.LineUp(UserSquad?.Roster ?? []);
        foreach (var card in _cards.FindAll(card => GetSlot(card) == null)) Release(card);
        var fresh = Formation.SlotList.Where(slot => !slot.IsFree && GetCard(slot) == null).Select(CreateCardOnPitch).ToList();
        RefillCards();
        foreach (var card in fresh) card.StartAt(card.Target + Entrance * (1 + card.Target.Y / Height), HeldScale);
    }

    public async Task RefreshFootballers()
    {
        if (!_state.IsHomeSquad) return;
        await _player.RefreshFootballerInSquad();
        this.LifetimeToken().ThrowIfCancellationRequested();
        RefillCards();
    }

    /// <summary>When the store has got a newer copy of the squad, this one goes on with the eleven as they stand here.</summary>
    public void TakeOverStoredSquad()
    {
        if (UserSquad == null || _player.GetPlayerSquad(UserSquad.Id) is not { } stored || stored.Id != UserSquad.Id) return;
        stored.Roster = UserSquad.Roster;
        _player.UpdateSquad(UserSquad = stored);
    }

    /// <summary>Each card shows the newest that is known of its footballer.</summary>
    public void RefillCards()
    {
        foreach (var card in _cards)
        {
            var entry = GetSlot(card)!.Entry!;
            if (UserSquad != _player.GetOpponentSquad()) entry.FootballerData = _player.GetFootballerById(entry.FootballerId!) ?? entry.FootballerData;
            card.Card.SetData(entry.FootballerData ?? card.Card.FootballerData!, showXpIcon: _state.AllowSaveChangeToSquad);
        }
        RefreshSlots();
    }

    /// <summary>Sends everything to its place. Each lane is centred, and its cards grow smaller when it is full.</summary>
    public void RefreshSlots()
    {
        if (_slots.Count == 0) return;
        foreach (var lane in Formation.SlotMatrix)
        {
            var shown = lane.Where(slot => slot.IsShown).ToList();
            var step = GetStep(lane);
            var scale = Math.Min(1, step / (PitchPiece.CardSize.Width + Gap));
            foreach (var (place, slot) in shown.Index())
                Send(slot, new(Width / 2 + (place - (shown.Count - 1) / 2.0) * step, ((int)slot.Lane + 0.5) * LaneHeight), scale);
        }
        foreach (var (slot, look) in _slots) look.Show(slot, isVacated: GetCard(slot)?.IsHeld == true, isHovered: slot == HoveredSlot);
        Move();
    }

    /// <summary>The held card goes for this place, as far as it stays in sight.</summary>
    public void Carry(PitchCard card, Point place)
    {
        var half = PitchPiece.CardSize * HeldScale / 2;
        card.GlideTo(new(Math.Clamp(place.X, half.Width, Width - half.Width), Math.Clamp(place.Y, half.Height - Side, Height)), HeldScale);
        Move();
    }

    /// <summary>The slot at a place of the pitch, if it holds a card or is offered. The room between two neighbours belongs to the nearer one.</summary>
    public PitchSlot? GetAreaUnder(Point place)
    {
        if (place.Y < 0 || place.Y >= Height) return null;
        var lane = Formation.SlotMatrix[(int)(place.Y / LaneHeight)];
        return lane.FirstOrDefault(slot => slot.IsShown && Math.Abs(GetMiddle(slot).X - place.X) <= GetStep(lane) / 2);
    }

    public Point GetMiddle(PitchSlot slot) => _slots[slot].Target;

    public PitchSlot? GetSlot(PitchCard card) => Formation.FindSlot(card.FootballerId);

    public PitchCard? GetCard(PitchSlot slot) => slot.Entry is { } entry ? _cards.Find(card => card.FootballerId == entry.FootballerId) : null;

    public void ClearCardsOnPitch()
    {
        foreach (var card in _cards.ToList()) Release(card);
    }

    public void Dispose()
    {
        ClearCardsOnPitch();
        _motion?.Dispose();
    }

    /// <summary>The arrows walk from card to card.</summary>
    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Source is not PitchCard from) return;
        var ahead = e.Key switch
        {
            Key.Left => _cards.Where(card => card.Target.Y == from.Target.Y && card.Target.X < from.Target.X),
            Key.Right => _cards.Where(card => card.Target.Y == from.Target.Y && card.Target.X > from.Target.X),
            Key.Up => _cards.Where(card => card.Target.Y < from.Target.Y),
            Key.Down => _cards.Where(card => card.Target.Y > from.Target.Y),
            _ => [],
        };
        var next = ahead.OrderBy(card => Math.Abs(card.Target.Y - from.Target.Y)).ThenBy(card => Math.Abs(card.Target.X - from.Target.X)).FirstOrDefault();
        e.Handled = next?.Focus(NavigationMethod.Directional) == true;
    }

    void PopulateLanes(SquadPitchAreaTypeConfig areas)
    {
        Formation = new(areas);
        foreach (var slot in Formation.SlotList) Children.Add(_slots[slot] = new());
    }

    PitchCard CreateCardOnPitch(PitchSlot slot)
    {
        var card = new PitchCard(_pools.GetCardInstance(GameConstants.Cards.LITE_CARD));
        card.Card.SetData(slot.Entry!.FootballerData!);
        card.PointerEntered += (_, _) => RefreshSlots();
        card.PointerExited += (_, _) => RefreshSlots();
        _cards.Add(card);
        Children.Add(card);
        return card;
    }

    void Release(PitchCard card)
    {
        _cards.Remove(card);
        card.Card.ReleaseToPool();
        Children.Remove(card);
    }

    double GetStep(IReadOnlyList<PitchSlot> lane) => Math.Min(WidestStep, (Width - 2 * Side) / lane.Count(slot => slot.IsShown));

    void Send(PitchSlot slot, Point place, double scale)
    {
        var look = _slots[slot];
        if (!look.IsShown) look.StartAt(place, scale * YieldingScale);
        look.GlideTo(place, scale * (slot == HoveredSlot ? PointedScale : 1));
        if (GetCard(slot) is not { IsHeld: false } card) return;
        card.Card.PitchArea = slot.Area;
        var isPointed = card is { IsPointerOver: true, Focusable: true } && slot.Favor == null;
        card.GlideTo(place, scale * (slot == HoveredSlot ? YieldingScale : isPointed ? PointedScale : 1));
    }

    /// <summary>Frames are asked for only while something is on its way.</summary>
    void Move()
    {
        if (this.IsAlive()) _motion ??= _frames.OnAnimate(Step);
    }

    void Step()
    {
        var moving = Children.OfType<PitchPiece>().Where(piece => !piece.IsAtRest).ToList();
        foreach (var piece in moving) piece.Step(_frames.Delta);
        if (moving.Count > 0) return;
        _motion?.Dispose();
        _motion = null;
        // cards take the sharpness for their new size at a layout
        if (!_cards.Exists(card => card.IsHeld)) InvalidateArrange();
    }
}
