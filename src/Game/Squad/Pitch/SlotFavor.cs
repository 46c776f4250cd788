using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>How well a card fits an area.</summary>
public enum ESlotFavorState
{
    Neutral = 0,
    Negative = 1,
    Positive = 2,
}

public static class SlotFavor
{
    /// <summary>A specialist is lost outside his areas; a card that names no second one gets by anywhere near its lane.</summary>
    public static ESlotFavorState GetSlotFavorPosition(CardData card, EPitchAreaType area, bool isOneLaneAway)
    {
        if (area == DataUtil.ToPlace(card.PrimaryPitchArea)) return ESlotFavorState.Positive;
        return card.SecondaryPitchAreas.Contains(area) || card.SecondaryPitchAreas.Length == 0 && isOneLaneAway ? ESlotFavorState.Neutral : ESlotFavorState.Negative;
    }

    public static ESlotFavorState Of(CardData card, EPitchAreaType area) =>
        GetSlotFavorPosition(card, area, Math.Abs(GetLaneFromCardPos(card.Player.Position) - DataUtil.ToPitchLaneFromArea(area)) <= 1);

    public static EPitchLaneType GetLaneFromCardPos(string position) =>
        Enum.TryParse<EPitchLaneType>(DataUtil.ToPositionAcronym(position), out var lane) ? lane : EPitchLaneType.MID;
}
