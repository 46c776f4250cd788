using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>What flies around a card that scores, or that is won.</summary>
public static class CardEffects
{
    const int HighOverall = 95;

    /// <summary>Only special editions have an effect; the further a card has come, the more. One that is just being revealed gets everything that a level can give.</summary>
    public static void Celebrate(this ParticleLayer layer, SoundPlayer sounds, CardData card, Point from, bool isRevealed = false)
    {
        if (EditionLook.TryFindEdition(card.Template)?.Effect is not { } effect) return;
        foreach (var (burst, sound) in Choose(card, effect, isRevealed))
        {
            layer.Play(burst, from);
            sounds.Post(sound);
        }
    }

    static IEnumerable<(ParticleBurst Burst, string Sound)> Choose(CardData card, ParticleBurst effect, bool isRevealed)
    {
        if (isRevealed || card.Level >= 3) yield return (effect, "AUE_QUICKMATCH_CARDVFX_LOWLEVEL");
        if (isRevealed || card.Level == GameConstants.Skills.MAX_LEVEL) yield return (Bursts.Confetti with { Colors = effect.Colors }, "AUE_QUICKMATCH_CARDVFX_LEVEL5");
        if (!isRevealed && card.Stats.OverallRating > HighOverall) yield return (Bursts.Sparks with { Colors = effect.Colors, Count = 160, Speed = 2600 }, "AUE_QUICKMATCH_CARDVFX_HIGHOVR");
    }
}
