using Avalonia.Controls;

namespace Velmora.Game.Events;

/// <summary>A requirement with the number of cards that it still wants. It is a filter of the drawer, until it wants no more.</summary>
public partial class SwapsRequirement : UserControl
{
    public SwapsRequirement() => InitializeComponent();

    /// <summary>None for any card.</summary>
    public SwapBaseRequirement? CurrentRequirement { get; private set; }

    public bool FilterIsActive { get => Chip.Classes.Contains("Active"); set => Chip.Classes.Set("Active", value); }

    public bool IsFinished => !IsVisible;

    public void Init(SwapBaseRequirement? requirement)
    {
        CurrentRequirement = requirement;
        Icon.Init(requirement?.Requirement);
    }

    public void SetWantedAmount(int amount)
    {
        (IsVisible, Amount.Text) = (amount > 0, $"{amount}x");
        if (IsFinished) FilterIsActive = false;
    }
}
