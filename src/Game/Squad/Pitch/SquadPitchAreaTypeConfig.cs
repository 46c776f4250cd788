using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>A card's area is not chosen: it follows from its lane and from how many cards stand there.</summary>
public sealed record SquadPitchAreaTypeConfig(IReadOnlyList<PitchLaneInfo> LaneToAreaType)
{
    /// <summary>The areas of a lane with so many cards, from left to right; empty when it can't hold that many.</summary>
    public IReadOnlyList<EPitchAreaType> GetAreaTypeListFromNbrInLane(int count, EPitchLaneType laneType) => laneType == EPitchLaneType.GKP
        ? [EPitchAreaType.GK]
        : LaneToAreaType.Where(lane => lane.PitchLaneType == laneType).SelectMany(lane => lane.PitchLaneData).FirstOrDefault(areas => areas.Length == count) ?? [];

    /// <summary>Every area that can stand in one line with this one.</summary>
    public List<EPitchAreaType> GetAreaTypeInLaneForPosition(EPitchAreaType pitchArea) => pitchArea == EPitchAreaType.GK
        ? [EPitchAreaType.GK]
        : [.. LaneToAreaType.SelectMany(lane => lane.PitchLaneData.LastOrDefault(areas => areas.Contains(pitchArea)) ?? []).Distinct()];
}

/// <param name="PitchLaneData">The lane's areas for each number of cards.</param>
public sealed record PitchLaneInfo(EPitchLaneType PitchLaneType, IReadOnlyList<EPitchAreaType[]> PitchLaneData);
