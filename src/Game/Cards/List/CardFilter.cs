using System.Globalization;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Cards;

/// <summary>Which cards the player wants to see: of each kind the values that he has picked, or all while he has picked none.</summary>
public sealed class CardFilter
{
    readonly Dictionary<ECardFilterOption, HashSet<string>> _picked = [];

    /// <summary>What a picked league asks of a card.</summary>
    public Func<string, IEnumerable<CardCountRequirement>> DemandsOf { get; set; } = _ => [];

    /// <summary>What the screen around the list asks of a card, on top of the player's choice. A reset keeps it.</summary>
    public Predicate<UserFootballer> Additive { get; set; } = _ => true;

    /// <summary>The kinds that narrow the list.</summary>
    public IEnumerable<ECardFilterOption> Active => _picked.Keys.Order();

    public IReadOnlySet<string> Picked(ECardFilterOption option) => _picked.GetValueOrDefault(option) ?? [];

    public void Toggle(ECardFilterOption option, string value)
    {
        if (!_picked.TryGetValue(option, out var values)) _picked[option] = values = [];
        if (!values.Remove(value)) values.Add(value);
        if (values.Count == 0) Reset(option);
    }

    public void SetPositionFilter(IEnumerable<EPitchAreaType> areas)
    {
        Reset(ECardFilterOption.Positions);
        foreach (var area in areas.Distinct()) Toggle(ECardFilterOption.Positions, area.ToString());
    }

    public void Reset(ECardFilterOption option) => _picked.Remove(option);

    public void Reset() => _picked.Clear();

    public bool Passes(UserFootballer footballer) => Additive(footballer) && _picked.All(choice =>
        choice.Key == ECardFilterOption.Leagues ? IsWanted(footballer.CardData, choice.Value) : Fits(footballer.CardData, choice.Key, choice.Value));

    /// <summary>Passes the cards that meet every one of the requirements.</summary>
    public static Predicate<UserFootballer> GetRequirementFilters(IEnumerable<BaseRequirement> requirements)
    {
        var all = requirements.ToList();
        return footballer => all.TrueForAll(requirement => requirement.MeetRequirement(footballer));
    }

    /// <summary>What a card is in this respect.</summary>
    public static string ValueOf(CardData card, ECardFilterOption option) => option switch
    {
        ECardFilterOption.Positions => card.PrimaryPitchArea.ToString(),
        ECardFilterOption.Levels => card.Level.ToString(CultureInfo.InvariantCulture),
        ECardFilterOption.Rarities => card.Rarity,
        ECardFilterOption.Editions => card.Edition,
        _ => card.Player.CountryCode,
    };

    bool IsWanted(CardData card, IEnumerable<string> leagues) =>
        leagues.SelectMany(DemandsOf).ToList() is var demands && (demands.Count == 0 || demands.Exists(demand => demand.Matches(card)));

    /// <summary>Whoever looks for the central midfield also finds those who play before and behind it.</summary>
    static bool Fits(CardData card, ECardFilterOption option, HashSet<string> values) =>
        values.Contains(ValueOf(card, option))
        || option == ECardFilterOption.Positions && card.PrimaryPitchArea is EPitchAreaType.AM or EPitchAreaType.DM && values.Contains(nameof(EPitchAreaType.CM));
}
