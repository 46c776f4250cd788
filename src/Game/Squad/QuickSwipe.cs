using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>Which card the inspector proposes for a quick swap.</summary>
public static class QuickSwipe
{
    /// <summary>For a card of the squad the strongest better one of the reserve; for a card of the collection the weakest worse one of the squad.</summary>
    public static UserFootballer? Propose(IEnumerable<UserFootballer> pool, EPitchAreaType area, UserFootballer current, bool isFromCollection)
    {
        var card = current.CardData;
        var fits = card.PrimaryPitchArea == area || card.SecondaryPitchAreas.Contains(area);
        var others = pool.Where(other => other.CardData.UserCardId != card.UserCardId).ToList();
        var atHome = others.FindAll(other => other.CardData.PrimaryPitchArea == area && Gain(other) >= (fits ? 1 : isFromCollection ? 0 : int.MinValue));
        var able = others.FindAll(other => other.CardData.SecondaryPitchAreas.Contains(area) && Gain(other) >= (fits || !isFromCollection ? 1 : 0));
        return Choose(atHome) ?? Choose(able);

        // positive when the swap makes the squad better
        int Better(float other, float own) => isFromCollection ? own.CompareTo(other) : other.CompareTo(own);

        int Gain(UserFootballer other) => Better(other.CardData.OverallRating, card.OverallRating);

        UserFootballer? Choose(List<UserFootballer> candidates) =>
            Pick(candidates.Where(other => Better(other.Stamina, current.Stamina) > 0), other => other.Stamina)
            ?? Pick(candidates.Where(other => Better(other.CardData.Level, card.Level) > 0), other => other.CardData.Level)
            ?? Pick(candidates.Where(other => other.Stamina == current.Stamina), other => other.Stamina);

        UserFootballer? Pick(IEnumerable<UserFootballer> candidates, Func<UserFootballer, float> tieBreak)
        {
            var ordered = candidates.OrderBy(other => other.CardData.OverallRating).ThenBy(tieBreak).ToList();
            return isFromCollection ? ordered.FirstOrDefault() : ordered.LastOrDefault();
        }
    }
}
