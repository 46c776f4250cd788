using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Cards;

/// <summary>A value of a filter, as the player reads it. The one without a value stands for all.</summary>
public sealed record FilterDropdownValue(ECardFilterOption Option, string? Value, string Text)
{
    public IImage? Flag { get; init; }
    public (int Tier, string CountryCode)? Crest { get; init; }
    public string? Demand { get; init; }

    public Control? CrestIcon => Crest is var (tier, code) ? LeagueTierIcon.Of(tier, code) : null;
}

/// <summary>All values by which a card list can be narrowed, to be picked in any mix.</summary>
public partial class FilterPanel : UserControl
{
    readonly List<ToggleButton> _buttons = [];

    public FilterPanel() => InitializeComponent();

    public event Action<ECardFilterOption, string>? FilterSelected;
    public event Action<ECardFilterOption>? FilterReset;

    /// <summary>Makes the buttons anew only when there are others: the player has a card of a new country, or reads another language.</summary>
    public void Init(CardFilterTexts texts, IReadOnlyList<UserFootballer> cards)
    {
        var values = Enum.GetValues<ECardFilterOption>().SelectMany(option => ListValues(option, texts, cards)).ToList();
        if (values.SequenceEqual(_buttons.Select(button => (FilterDropdownValue)button.Content!))) return;
        _buttons.Clear();
        Groups.Children.Clear();
        foreach (var kind in values.GroupBy(value => value.Option))
        {
            var group = new WrapPanel { ItemSpacing = 16, LineSpacing = 16 };
            group.Children.AddRange(kind.Select(CreateButton));
            Groups.Children.Add(group);
        }
    }

    public void Show(CardFilter filter)
    {
        foreach (var button in _buttons)
        {
            var (option, value, _) = (FilterDropdownValue)button.Content!;
            var picked = filter.Picked(option);
            button.IsChecked = value == null ? picked.Count == 0 : picked.Contains(value);
        }
    }

    /// <summary>A kind with nothing to pick is left out.</summary>
    static IEnumerable<FilterDropdownValue> ListValues(ECardFilterOption option, CardFilterTexts texts, IReadOnlyList<UserFootballer> cards) =>
        texts.ValuesOf(option, cards).ToList() is { Count: > 0 } values
            ? [new(option, null, Terms.Get($"CardList/All{option}")), .. values.Select(value => texts.Describe(option, value))]
            : [];

    ToggleButton CreateButton(FilterDropdownValue value)
    {
        var button = new ToggleButton { Classes = { "chip" }, Content = value };
        button.Click += (_, _) =>
        {
            if (value.Value == null) FilterReset?.Invoke(value.Option);
            else FilterSelected?.Invoke(value.Option, value.Value);
        };
        _buttons.Add(button);
        return button;
    }
}
