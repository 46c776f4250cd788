using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>One place of a lane, taken or free.</summary>
public sealed class PitchSlot(EPitchLaneType lane)
{
    public EPitchLaneType Lane => lane;

    public SquadRosterEntry? Entry { get; private set; }

    /// <summary><c>UNSET</c> while the slot is free and not offered.</summary>
    public EPitchAreaType Area { get; private set; } = EPitchAreaType.UNSET;

    /// <summary>How well the held card would fit here; none while the slot is no target.</summary>
    public ESlotFavorState? Favor { get; private set; }

    public bool IsFree => Entry == null;

    /// <summary>It takes room in its lane: it holds a card, or is offered.</summary>
    public bool IsShown => Area != EPitchAreaType.UNSET;

    /// <summary>This is how a move on the pitch reaches the roster that is saved.</summary>
    public void SetCard(SquadRosterEntry? entry, EPitchAreaType area)
    {
        (Entry, Area) = (entry, area);
        if (entry == null || area == EPitchAreaType.UNSET) return;
        entry.PitchArea = area.ToString();
        entry.PositionalLane = DataUtil.ToPitchLaneFromArea(area).ToString();
    }

    public void SetReadyForSwap(EPitchAreaType area, ESlotFavorState favor) => (Area, Favor) = (area, favor);

    public void RevertFromDrag()
    {
        Favor = null;
        if (IsFree) Area = EPitchAreaType.UNSET;
    }
}
