using Avalonia.Automation;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Leagues;

namespace Velmora.Game.Home;

/// <summary>A league in the row under the carousel. A press on it counts as one on its card.</summary>
public partial class HomeLeaguePip : Button
{
    public HomeLeaguePip() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    /// <param name="tier">None in a league that isn't open.</param>
    /// <param name="level">The club level that opens it.</param>
    /// <param name="isEarned">The club has reached that level: the league waits there.</param>
    public void Show(LeagueConfig league, LeagueTierConfig? tier, string level, bool isEarned)
    {
        Detached.Run(() => Crest.InitAsync(tier?.TierNumber ?? LeagueTierIcon.NoTier, league.CountryCode));
        Level.Text = level;
        Lock.IsVisible = tier == null;
        (Level.IsVisible, Earned.IsVisible) = (Lock.IsVisible && !isEarned, Lock.IsVisible && isEarned);
        AutomationProperties.SetName(this, Terms.Get(league.FullNameLocalizationTerm));
    }
}
