namespace Velmora.Game.Collection;

/// <summary>The limit of the zoom to which the camera is nearer.</summary>
public enum EBoundType
{
    Min = 0,
    Max = 1,
}
