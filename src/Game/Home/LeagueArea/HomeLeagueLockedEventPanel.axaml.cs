/*
 * Chooses the notice for a league by holding its window against the server's time: over, still to
 * start, running but not yet unlocked, or else not available. Init makes the panel visible;
 * HomeLeaguePanel hides it again when it turns busy.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Leagues;

namespace Velmora.Game.Home;

/// <summary>Stands in the place of the squad's cards while an event's league can't be played.</summary>
public partial class HomeLeagueLockedEventPanel : UserControl
{
    [Inject] readonly DateTimeUtil _time = null!;

    public HomeLeagueLockedEventPanel() => InitializeComponent();

    public void Init(LeagueConfig league)
    {
        var now = _time.GetServerTime();
        // A league without a start is never called over, and a missing end compares as false.
        var isOver = league.LeagueStartTime != null && league.LeagueEndTime <= now;
        (IsVisible, Waiting.IsVisible) = (true, !isOver);
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        if (isOver) When.SetTerm("HomeMenu/EventOver");
        else if (league.LeagueStartTime is { } start && start > now) When.SetTerm("HomeMenu/LeagueOpensOn", ("PARAM_VALUE", DataUtil.ToDayText(start)));
        else if (league.IsWithinWindow(now) && league.InitialUnlockRequirement is { } opens) When.SetTerm("HomeMenu/ClubLevel", ("PARAM_VALUE", opens.ObjectiveTarget));
        else When.SetTerm("HomeMenu/LeagueNotAvailable");
    }
}
