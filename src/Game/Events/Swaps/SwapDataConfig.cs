using System.Globalization;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Events;

/// <summary>One clause of what a swap asks for, able to judge cards.</summary>
public sealed record SwapBaseRequirement(BaseRequirement Requirement, SwapRequirements Source)
{
    public string LocTerm => $"Swaps/{Source.LocalizationKey}";

    public int CardsRequired => Source.CardsRequired;

    public int CountIn(IEnumerable<UserFootballer> footballers) => footballers.Count(footballer => Requirement.MeetRequirement(footballer));
}

/// <summary>A scheduled swap with its requirements.</summary>
public sealed class SwapDataConfig(ScheduledSwap swap)
{
    public ScheduledSwap Swap => swap;

    public IReadOnlyList<SwapBaseRequirement> SwapBaseRequirements { get; } =
    [
        .. from source in swap.Requirements
           from clause in source.Clauses
           let value = clause.Value?.Number?.ToString(CultureInfo.InvariantCulture) ?? clause.Value?.StringValue ?? ""
           select new SwapBaseRequirement(Requirements.CreateCardRequirement(clause.RequirementType, value, source.CardsRequired, minimumOverall: 0), source),
    ];

    /// <summary>The places that the requirements take at the least: no card has two positions or two editions.</summary>
    int HighestReqCardNeeded => SwapBaseRequirements.Select(wanted => wanted.CardsRequired).Append(Total(ERequirementType.POSITION)).Append(Total(ERequirementType.EDITION)).Max();

    public bool HasFreePlaces => HighestReqCardNeeded < swap.NumberOfCards;

    /// <summary>How many cards of any kind the swap takes beside those that it asks for, never more than places are left. With 0 there is no such place to show.</summary>
    public int AnyCardAmount(IReadOnlyList<UserFootballer> placed)
    {
        var (cards, asked) = (swap.NumberOfCards, swap.Requirements.Sum(source => source.CardsRequired));
        if (!HasFreePlaces || placed.Count >= cards) return 0;
        return IsCovered(placed) ? cards - placed.Count : Math.Clamp(cards - asked, 0, cards - placed.Count);
    }

    /// <summary>A requirement of several clauses counts the cards that meet them all.</summary>
    bool IsCovered(IReadOnlyList<UserFootballer> placed) => SwapBaseRequirements.GroupBy(wanted => wanted.Source)
        .All(clauses => placed.Count(footballer => clauses.All(clause => clause.Requirement.MeetRequirement(footballer))) >= clauses.Key.CardsRequired);

    int Total(ERequirementType type) => SwapBaseRequirements.Where(wanted => wanted.Requirement.RequirementType == type).Sum(wanted => wanted.CardsRequired);
}
