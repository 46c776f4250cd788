using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Squad;

/// <summary>Who stands where: four lanes of slots and the rules by which cards move between them. It writes every change into the roster's entries.</summary>
public sealed class Formation
{
    public const int NBR_MAX_SLOT_PER_LANE = 5;

    /// <summary>Sorts behind every place that a card can have.</summary>
    const float Nowhere = 99;

    readonly SquadPitchAreaTypeConfig _areas;
    readonly List<PitchSlot>[] _lanes;

    public Formation(SquadPitchAreaTypeConfig areas)
    {
        _areas = areas;
        _lanes = [.. Enum.GetValues<EPitchLaneType>().Select(CreateLane)];
        SlotList = [.. _lanes.SelectMany(lane => lane)];
    }

    /// <summary>All slots; their order never changes.</summary>
    public IReadOnlyList<PitchSlot> SlotList { get; }

    /// <summary>The lanes from the attack to the goal, each from left to right.</summary>
    public IReadOnlyList<IReadOnlyList<PitchSlot>> SlotMatrix => _lanes;

    public PitchSlot? FindSlot(string? footballerId) => SlotList.FirstOrDefault(slot => slot.Entry != null && slot.Entry.FootballerId == footballerId);

    /// <summary>Ten for each lane, and the place in it.</summary>
    public int GetPureIndexValue(PitchSlot slot) => 10 * (int)slot.Lane + GetPlace(slot);

    /// <summary>Lines up a roster. A card whose lane is full goes to the next one with room.</summary>
    public void LineUp(IEnumerable<SquadRosterEntry> roster)
    {
        foreach (var slot in SlotList)
        {
            slot.SetCard(null, EPitchAreaType.UNSET);
            slot.RevertFromDrag();
        }
        foreach (var entry in roster)
        {
            if (entry.FootballerData == null) TinyLog.Error("A null footballer entry data has been detected, instantiation Aborted");
            else Place(entry);
        }
        ValidateLanePositions();
    }

    /// <summary>Each lane closes ranks, and its cards get the areas that their number gives.</summary>
    public void ValidateLanePositions()
    {
        foreach (var lane in Enum.GetValues<EPitchLaneType>())
        {
            var slots = _lanes[(int)lane] =
                [.. _lanes[(int)lane].OrderBy(slot => slot.Entry?.PitchAreaRelativeCoords?.X ?? Nowhere).ThenBy(slot => slot.Area)];
            var taken = slots.FindAll(slot => !slot.IsFree);
            var areas = _areas.GetAreaTypeListFromNbrInLane(taken.Count, lane);
            foreach (var (place, slot) in taken.Index())
            {
                if (place >= areas.Count)
                {
                    TinyLog.Error("ctr {0} out of range [0, {1}).", place, areas.Count);
                    continue;
                }
                slot.SetCard(slot.Entry, areas[place]);
                SetPlace(slot.Entry!, place + 1);
            }
        }
    }

    /// <summary>Every card on the pitch becomes a target for this one.</summary>
    public void OfferSwaps(CardData card)
    {
        foreach (var slot in SlotList.Where(slot => !slot.IsFree)) Offer(slot, slot.Area, card);
    }

    /// <summary>Opens places at the ends of the other lanes. The keeper gets none: the goal is never left empty.</summary>
    public void OfferFreePlaces(PitchSlot origin)
    {
        if (origin.Area == EPitchAreaType.GK) return;
        var card = origin.Entry!.FootballerData!.CardData;
        foreach (var lane in _lanes.Where(lane => !lane.Contains(origin)))
        {
            var count = lane.FindIndex(slot => slot.IsFree);
            if (count < 0 || _areas.GetAreaTypeListFromNbrInLane(count + 1, lane[0].Lane) is not [var first, ..] areas) continue;
            var front = lane[count];
            lane.RemoveAt(count);
            lane.Insert(0, front);
            Offer(front, first, card);
            if (count is > 0 and < NBR_MAX_SLOT_PER_LANE - 1) Offer(lane[count + 1], areas[^1], card);
        }
    }

    /// <summary>The card of one slot goes to another; one that stood there takes its old place.</summary>
    public void Move(PitchSlot origin, PitchSlot target)
    {
        var (moved, other) = (origin.Entry!, target.Entry);
        if (other == null) SetPlace(moved, GetPlace(target));
        else (moved.PitchAreaRelativeCoords, other.PitchAreaRelativeCoords) = (other.PitchAreaRelativeCoords, moved.PitchAreaRelativeCoords);
        target.SetCard(moved, target.Area);
        origin.SetCard(other, other == null ? EPitchAreaType.UNSET : origin.Area);
    }

    public void EndDrag()
    {
        foreach (var slot in SlotList) slot.RevertFromDrag();
        ValidateLanePositions();
    }

    void Place(SquadRosterEntry entry)
    {
        var all = Enum.GetValues<EPitchAreaType>();
        var own = (int)entry.PitchAreaType;
        foreach (var area in all[own..].Concat(all[..own]))
        {
            if (_lanes[(int)DataUtil.ToPitchLaneFromArea(area)].Find(slot => slot.IsFree) is not { } open) continue;
            open.SetCard(entry, area);
            return;
        }
    }

    int GetPlace(PitchSlot slot) => _lanes[(int)slot.Lane].IndexOf(slot);

    static void SetPlace(SquadRosterEntry entry, int place) => (entry.PitchAreaRelativeCoords ??= new()).X = place / 10f;

    static void Offer(PitchSlot slot, EPitchAreaType area, CardData card) => slot.SetReadyForSwap(area, SlotFavor.Of(card, area));

    static List<PitchSlot> CreateLane(EPitchLaneType lane) =>
        [.. Enumerable.Range(0, lane == EPitchLaneType.GKP ? 1 : NBR_MAX_SLOT_PER_LANE).Select(_ => new PitchSlot(lane))];
}
