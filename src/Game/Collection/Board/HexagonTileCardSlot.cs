/*
 * Keeps being filled apart from being lit, so that a new card counts at once while its light waits
 * for the particles.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>One card's place in the row on a tile.</summary>
public sealed class HexagonTileCardSlot : Border
{
    static readonly ParticleBurst CardAdded = Bursts.Sparks with { Count = 18, Speed = 620, Life = 0.6, Gravity = 300 };

    public bool IsFilled { get; private set; }

    public bool IsLit => Classes.Contains("lit");

    public void Initialize(bool isActivated) => Classes.Set("lit", IsFilled = isActivated);

    public void PlayCardAdded(ParticleLayer effects)
    {
        IsFilled = true;
        // IsFilled is read when the action runs, so an Initialize in between has the last word.
        effects.Play(CardAdded, this.MiddleIn(effects), new ParticleSystemAction(Durations.Quick.TotalSeconds, () => Classes.Set("lit", IsFilled)));
    }
}
