using Avalonia.Media;

namespace Velmora.Game.PlayerStore;

/// <summary>The ladder of the divisions, kept while the player is on his way to a division match.</summary>
public sealed class DivisionDataContainer
{
    public List<DivisionData> DivisionDatas { get; init; } = [];
}

/// <summary>One division of the ladder.</summary>
public sealed class DivisionData
{
    public string DivisionName { get; init; } = "";

    public IImage? DivisionSprite { get; init; }
}
