using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>The orders in which cards are offered for a squad. Equal cards stay as they came.</summary>
public static class FootballerSorts
{
    /// <summary>From the attack to the goal, the best of each area first.</summary>
    public static List<UserFootballer> PitchAreaFootballersSort(IEnumerable<UserFootballer>? footballers) =>
        [.. SortByOvrLastNameFirstName(footballers ?? []).OrderByDescending(footballer => footballer.CardData.PrimaryPitchArea)];

    public static List<UserFootballer> SortByOvrLastNameFirstName(IEnumerable<UserFootballer> footballers) =>
    [
        .. footballers.OrderByDescending(footballer => footballer.CardData.OverallRating)
            .ThenBy(footballer => footballer.CardData.Player.LastName)
            .ThenBy(footballer => footballer.CardData.Player.FirstName),
    ];

    /// <summary>Those who are at home in the area, then those who can play there, then the others.</summary>
    public static List<UserFootballer> PrimarySecondaryPositionFootballersSort(IEnumerable<UserFootballer> footballers, EPitchAreaType primary) =>
        [.. footballers.OrderBy(footballer => footballer.CardData.PrimaryPitchArea == primary ? 0 : footballer.CardData.SecondaryPitchAreas.Contains(primary) ? 1 : 2)];
}
