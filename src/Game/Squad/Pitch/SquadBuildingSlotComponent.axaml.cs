using Velmora.Game.App;

namespace Velmora.Game.Squad;

/// <summary>The look of a slot: its area with how well its card fits there, and during a drag a frame in the colour of the held card's fit.</summary>
public partial class SquadBuildingSlotComponent : PitchPiece
{
    public SquadBuildingSlotComponent() => InitializeComponent();

    public bool IsShown { get; private set; }

    public void Show(PitchSlot slot, bool isVacated, bool isHovered)
    {
        Classes.Set("shown", IsShown = slot.IsShown);
        Classes.Set("target", slot.Favor != null);
        Classes.Set("hovered", isHovered);
        // a slot that leaves keeps its face
        if (!IsShown) return;
        Classes.Set("empty", slot.IsFree || isVacated);
        Classes.Set("free", slot.IsFree);
        Label.Text = DataUtil.ToPositionAcronym(slot.Area);
        var favor = slot.Favor ?? (slot.Entry?.FootballerData is { } footballer ? SlotFavor.Of(footballer.CardData, slot.Area) : ESlotFavorState.Positive);
        foreach (var look in Enum.GetValues<ESlotFavorState>()) Classes.Set(look.ToString(), look == favor);
    }
}
