using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The order of a card list. Ratings and levels begin with the highest, names with A; a reversed key does the opposite.</summary>
public sealed record CardSorting(
    ECardSortingOption Primary = ECardSortingOption.Overall, bool IsPrimaryReverse = false,
    ECardSortingOption Secondary = ECardSortingOption.Name, bool IsSecondaryReverse = false)
{
    public int Compare(UserFootballer one, UserFootballer other)
    {
        var order = Compare(Primary, IsPrimaryReverse, one, other);
        if (order == 0 && Secondary != Primary) order = Compare(Secondary, IsSecondaryReverse, one, other);
        // equal cards keep their places when the list is ordered anew
        return order != 0 ? order : string.CompareOrdinal(one.FootballerId, other.FootballerId);
    }

    static int Compare(ECardSortingOption key, bool isReverse, UserFootballer one, UserFootballer other)
    {
        var (first, second) = isReverse ? (other.CardData, one.CardData) : (one.CardData, other.CardData);
        return key switch
        {
            ECardSortingOption.Level => second.Level.CompareTo(first.Level),
            ECardSortingOption.Name => string.Compare(first.Player.ShownName, second.Player.ShownName, StringComparison.CurrentCultureIgnoreCase),
            _ => second.OverallRating.CompareTo(first.OverallRating),
        };
    }
}
