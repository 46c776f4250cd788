/*
 * Covers the stage with the condition that opens a locked league. Init, the button and Dispose run
 * through Close, which hides the panel and returns the borrowed bars, so a second Init starts
 * without old loans.
 */
using Avalonia.Controls;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>Tells what opens a league. It covers the stage, and the bars leave meanwhile.</summary>
public partial class LeagueLockedPanel : UserControl, IDisposable
{
    [Inject] readonly BarsService _bars = null!;

    readonly Bag _loans = new();

    public LeagueLockedPanel()
    {
        InitializeComponent();
        GotIt.Click += (_, _) => Close();
    }

    /// <summary>Of a league that names no condition there is nothing to tell.</summary>
    public void Init(LeagueConfig? league)
    {
        Close();
        // This comes after Close, so null or a league without a condition leaves the panel hidden
        // and the bars in place.
        if (league?.InitialUnlockRequirement is not { } condition) return;
        _bars.TabBarVisibility.Borrow(false).AddTo(_loans);
        _bars.TopBarVisibility.Borrow(false).AddTo(_loans);
        Popup.Header = Terms.Get("Leagues/Popup/Locked_Title", ("COUNTRY_VALUE", Terms.Get(league.FullNameLocalizationTerm)));
        // A club level goes before the condition, whose source league and target are named only
        // without one.
        if (league.ClubLevelToUnlock is { } level) Condition.SetTerm("Leagues/Description/ClubLevelRequirement", ("PARAM_VALUE", level));
        else Condition.SetTerm("Leagues/Description/LeagueRequirement", ("COUNTRY_VALUE", Terms.Get("Leagues/" + condition.SourceLeagueLocalizationKey)), ("COUNT_VALUE", condition.ObjectiveTarget));
        Detached.Run(() => Task.WhenAll(Crest.InitAsync(LeagueTierIcon.NoTier, league.CountryCode), StadiumImage.Show(league.StadiumURL + Stadiums.Closed)));
        IsVisible = true;
    }

    public void Close()
    {
        IsVisible = false;
        _loans.Dispose();
    }

    public void Dispose() => Close();
}
