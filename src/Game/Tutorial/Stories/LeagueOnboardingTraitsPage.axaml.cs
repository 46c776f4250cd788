/*
 * Shows trait records as the items of a list; the constructor with traits runs the plain one
 * first, because Traits exists only after InitializeComponent.
 */
using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.Tutorial;

public sealed record LeagueOnboardingTraitInfo(string Name, int Multiplier, Geometry Sprite);

/// <summary>The traits that a league boosts, side by side.</summary>
public partial class LeagueOnboardingTraitsPage : UserControl
{
    public LeagueOnboardingTraitsPage() => InitializeComponent();

    public LeagueOnboardingTraitsPage(IReadOnlyList<LeagueOnboardingTraitInfo> traits) : this() => Traits.ItemsSource = traits;
}
