using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>Which card the inspector proposes for a quick swap.</summary>
public static class QuickSwipe
{
    /// <summary>
    /// For a card of the squad the strongest better one of the reserve that isn't exhausted; for a card of the collection the weakest worse one of the squad.
    /// Who is at home in the area goes before who can also play there, and takes the place of a misplaced card in any case.
    /// </summary>
    public static UserFootballer? Propose(IEnumerable<UserFootballer> pool, EPitchAreaType area, UserFootballer current, bool isFromCollection)
    {
        var place = DataUtil.ToPlace(area);
        var isMisplaced = !IsAtHome(current) && !IsAble(current);
        var leastGain = isMisplaced && isFromCollection ? 0 : 1;
        var others = pool
            .Where(other => other.CardData.UserCardId != current.CardData.UserCardId && (isFromCollection || !other.IsLowStaminaThreshold))
            .OrderByDescending(Gain).ThenByDescending(other => Better(other.Stamina, current.Stamina)).ToList();
        return others.Find(other => IsAtHome(other) && (Gain(other) >= leastGain || isMisplaced && !isFromCollection))
            ?? others.Find(other => IsAble(other) && Gain(other) >= leastGain);

        bool IsAtHome(UserFootballer one) => DataUtil.ToPlace(one.CardData.PrimaryPitchArea) == place;

        bool IsAble(UserFootballer one) => one.CardData.SecondaryPitchAreas.Contains(place);

        // positive when the swap makes the squad better
        float Better(float other, float own) => isFromCollection ? own - other : other - own;

        float Gain(UserFootballer other) => Better(other.CardData.OverallRating, current.CardData.OverallRating);
    }
}
