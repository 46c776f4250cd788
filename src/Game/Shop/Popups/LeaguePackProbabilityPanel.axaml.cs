/*
 * Lists the odds of a pack as rows of text, turning each probability into an OddsRow for the Rows
 * control.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

public sealed record OddsRow(string Ratings, float Likelihood)
{
    public string Odds => Likelihood.ToString("0.00", Terms.Culture) + Terms.Spoken.PercentSign;
}

/// <summary>How often each band of ratings turns up in a pack.</summary>
public partial class LeaguePackProbabilityPanel : UserControl
{
    const int MostRows = 7;

    public LeaguePackProbabilityPanel() => InitializeComponent();

    /// <summary>
    /// Values 80 and 84 give "80-84"; 80 and 80 collapse to "80". Lines after the seventh are left
    /// out.
    /// </summary>
    public void Init(IEnumerable<OverallProbabilities> odds) =>
        Rows.ItemsSource = odds.Take(MostRows).Select(line => new OddsRow(string.Join('-', line.Value.Take(2).Distinct()), line.Likelihood)).ToList();
}
