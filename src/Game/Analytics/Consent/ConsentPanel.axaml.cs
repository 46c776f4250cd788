using Avalonia.Controls;
using Avalonia.Controls.Primitives;

namespace Velmora.Game.Analytics;

/// <summary>Tells in plain words what each sink takes.</summary>
public partial class ConsentPanel : UserControl
{
    public ConsentPanel() => InitializeComponent();

    /// <summary>Gives each row a switch. The result reads them.</summary>
    public Func<List<ConsentEntry>> Offer(AnalyticsSettings settings, IReadOnlyList<ConsentEntry> consents)
    {
        (string Name, ToggleButton Switch)[] rows = [(settings.ProductAnalyticsName, Play), (settings.CrashReportingName, Faults), (settings.AttributionName, Milestones)];
        foreach (var (name, button) in rows) (button.IsVisible, button.IsChecked) = (true, consents.Any(entry => entry.IsFor(name) && entry.IsGranted));
        return () => [.. rows.Select(row => new ConsentEntry(row.Name, row.Switch.IsChecked == true))];
    }
}
