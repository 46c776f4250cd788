namespace Velmora.Game.Tutorial;

/// <summary>Owns a step, and decides when it runs.</summary>
public abstract class BaseFtueDynamicTrigger
{
    public required FtueComponent Component { get; init; }
}
