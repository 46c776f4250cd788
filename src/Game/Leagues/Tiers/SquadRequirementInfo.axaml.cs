using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>One thing that a tier asks for, and whether the player has it.</summary>
public partial class SquadRequirementInfo : UserControl
{
    public SquadRequirementInfo()
    {
        InitializeComponent();
        ShowCards.Click += (_, _) => InfoButtonClicked?.Invoke(this);
    }

    public event Action<SquadRequirementInfo>? InfoButtonClicked;

    public BaseRequirement? Requirement { get; private set; }

    /// <summary>The cards that match.</summary>
    public IReadOnlyList<UserFootballer> Footballers { get; private set; } = [];

    public bool IsFulfilled { get => Row.Classes.Contains("met"); private set => Row.Classes.Set("met", value); }

    /// <param name="showInfoButton">Only a demand for a country has one.</param>
    public void Init(bool isFulfilled, BaseRequirement requirement, IEnumerable<UserFootballer> footballers, bool showInfoButton)
    {
        (IsFulfilled, Requirement, Footballers) = (isFulfilled, requirement, [.. footballers]);
        ShowCards.IsVisible = showInfoButton && requirement is NationalityRequirement;
        Line.SetTerm(requirement.LocTerm, requirement.CountedParameters);
    }

    /// <summary>The line for a tier's key.</summary>
    /// <param name="points">Those of one season that win it, when they are known.</param>
    public void Init(bool isFulfilled, int tierNumber, int? points)
    {
        IsFulfilled = isFulfilled;
        ShowCards.IsVisible = false;
        Line.SetTerm(points == null ? "Leagues/Tiers/Key" : "Leagues/Tiers/Key_Points", ("PARAM_VALUE", tierNumber), ("AMOUNT_VALUE", points));
    }
}
