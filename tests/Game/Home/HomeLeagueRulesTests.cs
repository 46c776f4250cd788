/*
 * Checks two rules of the home screen: which leagues stand on the line and in what order, and
 * where the play button leads.
 */
namespace Velmora.Tests;

public class HomeLeagueRulesTests
{
    static readonly DateTime Day = new(2030, 1, 1);

    /// <summary>
    /// The arguments are id, unlock level and start time. Leagues 6 and 7 have a start time and
    /// count as events; 7 starts later and is expected first.
    /// </summary>
    static readonly LeagueConfig[] Leagues =
    [
        League(9, null), League(1, 14), League(2, 6), League(3, 3), League(4, 22), League(5, 18), League(6, 30, Day), League(7, 30, Day.AddDays(9)),
    ];

    /// <summary>
    /// With 1, 2, 3, 6 and 7 open, the events 7 and 6 lead, then 3, 2, 1 by falling id and rising
    /// level, then 5 as the locked league with the lowest level (18 against 22). League 9 is left
    /// out after the tutorial even when open, and stands alone before it.
    /// </summary>
    [Theory]
    [InlineData("12367", true, "763215")]
    [InlineData("1237", true, "76321")] // a locked event takes the one locked place
    [InlineData("123", true, "7321")]
    [InlineData("12345679", true, "7632154")]
    [InlineData("39", false, "9")]
    public void Events_come_first_then_the_open_leagues_by_level_and_one_locked(string open, bool isPastTutorial, string expected) =>
        Assert.Equal(expected, string.Concat(HomeLeagueRules.Line(Leagues, league => open.Contains($"{league.Id}"), isPastTutorial).Select(league => league.Id)));

    /// <summary>
    /// An injury sends the player to the squad, except with 9 of 10 matches played, when the
    /// season's last one may go on.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0, EQuickMatchRedirect.PrepareSquad)]
    [InlineData(false, true, 9, EQuickMatchRedirect.PrepareSquad)]
    [InlineData(true, true, 0, EQuickMatchRedirect.Squad)]
    [InlineData(true, true, 8, EQuickMatchRedirect.Squad)]
    [InlineData(true, true, 9, EQuickMatchRedirect.PlayOrResumeSeason)]
    [InlineData(true, true, 10, EQuickMatchRedirect.Squad)]
    [InlineData(true, false, 7, EQuickMatchRedirect.PlayOrResumeSeason)]
    public void Play_leads_to_what_is_to_be_done_first(bool meets, bool hasInjury, int played, EQuickMatchRedirect expected) =>
        Assert.Equal(expected, HomeLeagueRules.Redirect(meets, hasInjury, played, matchesPerSeason: 10));

    static LeagueConfig League(int id, int? level, DateTime? start = null) =>
        new() { Id = id, Name = "", InitialUnlockRequirement = level is { } target ? new() { ObjectiveTarget = target } : null, LeagueStartTime = start };
}
