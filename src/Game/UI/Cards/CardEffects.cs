using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>What flies around a card that scores, or that is won.</summary>
public static class CardEffects
{
    const int HighOverall = 95;

    /// <summary>The further a card has come, the more. One that is just being revealed gets everything that a level can give.</summary>
    public static void Celebrate(this ParticleLayer layer, SoundPlayer sounds, CardData card, Point from, bool isRevealed = false)
    {
        foreach (var (burst, sound) in Choose(card, isRevealed))
        {
            layer.Play(burst, from);
            sounds.Post(sound);
        }
    }

    static IEnumerable<(ParticleBurst Burst, string Sound)> Choose(CardData card, bool isRevealed)
    {
        if (isRevealed || card.Level >= 3) yield return (Bursts.Sparks, "AUE_QUICKMATCH_CARDVFX_LOWLEVEL");
        if (isRevealed || card.Level == GameConstants.Skills.MAX_LEVEL) yield return (Bursts.Confetti, "AUE_QUICKMATCH_CARDVFX_LEVEL5");
        if (!isRevealed && card.OverallRating > HighOverall) yield return (Bursts.Sparks with { Count = 160, Speed = 2600 }, "AUE_QUICKMATCH_CARDVFX_HIGHOVR");
    }
}
