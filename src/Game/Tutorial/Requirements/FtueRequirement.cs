namespace Velmora.Game.Tutorial;

/// <summary>A question about the state of the game, asked anew each time.</summary>
public abstract class FtueRequirement
{
    /// <summary>Once, after it was injected.</summary>
    public virtual void Initialize()
    {
    }

    public abstract bool IsMet();
}
