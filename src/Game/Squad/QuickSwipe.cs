using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>Which card the inspector proposes for a quick swap.</summary>
public static class QuickSwipe
{
    /// <summary>How much of a misplaced card its place gets at most, and how much when it wrongly stands in goal, or not there. The server rates a team so.</summary>
    const float Misplaced = 0.86f, WrongGoal = 0.5f;

    /// <summary>
    /// For a card of the squad the strongest better one of the reserve that isn't exhausted; for a card of the collection the weakest worse one of the squad.
    /// Who is at home in the area goes before who can also play there, and takes the place of a misplaced card also when that one would be better in its own.
    /// </summary>
    public static UserFootballer? Propose(IEnumerable<UserFootballer> pool, EPitchAreaType area, UserFootballer current, bool isFromCollection)
    {
        var place = DataUtil.ToPlace(area);
        var isMisplaced = !IsAtHome(current) && !IsAble(current);
        var leastGain = isMisplaced && isFromCollection ? 0 : 1;
        var others = pool
            .Where(other => other.CardData.UserCardId != current.CardData.UserCardId && (isFromCollection || !other.IsLowStaminaThreshold))
            .OrderByDescending(Gain).ThenByDescending(other => Better(other.Stamina, current.Stamina)).ToList();
        return others.Find(other => IsAtHome(other) && (Gain(other) >= leastGain || isMisplaced && BeatsMisplaced(other)))
            ?? others.Find(other => IsAble(other) && Gain(other) >= leastGain);

        bool IsAtHome(UserFootballer one) => DataUtil.ToPlace(one.CardData.PrimaryPitchArea) == place;

        bool IsAble(UserFootballer one) => one.CardData.SecondaryPitchAreas.Contains(place);

        bool BeatsMisplaced(UserFootballer other) => !isFromCollection && other.CardData.OverallRating
            > current.CardData.OverallRating * (place == EPitchAreaType.GK || current.CardData.PrimaryPitchArea == EPitchAreaType.GK ? WrongGoal : Misplaced);

        // positive when the swap makes the squad better
        float Better(float other, float own) => isFromCollection ? own - other : other - own;

        float Gain(UserFootballer other) => Better(other.CardData.OverallRating, current.CardData.OverallRating);
    }
}
