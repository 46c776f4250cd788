using System.ComponentModel;

namespace Velmora.Game.DevTools;

public sealed class TimeCheats(Frames frames)
{
    /// <summary>1 is the normal pace; 0 stops the game.</summary>
    [Category("Time")]
    public float Modifier { get; set; }

    [Category("Time")]
    public void Apply() => frames.TimeScale = Math.Max(0, Modifier);
}
