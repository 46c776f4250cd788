/*
 * Turns what happens in the game into records: a fixed or computed name, mostly with key and value
 * pairs taken from the arguments or from a message. Callers get the record back and pass it on
 * themselves. Login, registration and tutorial completion put their values in AttributionKeys, a
 * delegate, so these are worked out when it is invoked. Ratings, Play and Score build the pairs
 * that several records share, which keeps their keys alike.
 */
using System.Globalization;
using Avalonia;
using Velmora.Game.Account;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Matches;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Props = (string Key, object? Value)[];

namespace Velmora.Game.Analytics;

/// <summary>The table of all records. Here: attribution, the program itself, account, settings, club, squad, match and divisions.</summary>
public static partial class AnalyticsEvents
{
    // attribution
    public static AnalyticsEvent QelLoginSuccess(bool success, string authMethod) => new("qel_login") { AttributionKeys = () => [("qel_attr_success", success), ("authMethod", authMethod)] };
    /// <summary>
    /// The connection is read from the preferences when the delegate is invoked, not when the
    /// record is made, so a change of LastConnection in between shows in the result.
    /// </summary>
    public static AnalyticsEvent FtueEventRegistered(PreferenceStore preferences) =>
        new("qel_complete_registration") { AttributionKeys = () => [("qel_attr_registration_method", preferences.GetText(AuthenticationManager.LastConnection))] };
    /// <summary>
    /// Either argument may be null; its key is still listed then, with a null value.
    /// </summary>
    public static AnalyticsEvent FtueEventTutorialCompleted(string? contentType, string? content) =>
        new("qel_tutorial_complete") { AttributionKeys = () => [("qel_attr_content_type", contentType), ("qel_attr_content", content)] };
    public static AnalyticsEvent QelLevelAchieved(int rank, string name) => new("qel_level_achieved", ("qel_attr_level", rank), ("qel_attr_level_desc", name));
    public static AnalyticsEvent RatePopupShown() => new("qel_rate");
    /// <summary>
    /// The day becomes part of the name: RetentionCheck passes 1, which gives qel_d1_retention.
    /// </summary>
    public static AnalyticsEvent RetentionEvent(int day) => new($"qel_d{day}_retention");
    /// <summary>
    /// The rank is padded to two digits in the name but stays a plain number in the property: 7
    /// gives club-pennant-newRank07 with rank 7, and 123 gives newRank123. ClubRankedUp keeps one
    /// name for all ranks instead.
    /// </summary>
    public static AnalyticsEvent AttributionClubRankedUp(int newRank) => new($"club-pennant-newRank{newRank:00}", ("rank", newRank));
    public static AnalyticsEvent PlayMatchLeagueFrance(GameMode mode, int ovr, int stamina, string location) => new("match-pennant-playMatch-france", Play(mode, ovr, stamina, location));

    // the program
    public static AnalyticsEvent AppPennantOpen() => new("app-pennant-open");
    public static AnalyticsEvent AppPennantClosed() => new("app-pennant-close");
    public static AnalyticsEvent AppPennantToBackground() => new("app-pennant-toBackground");
    public static AnalyticsEvent NotificationSent() => new("notification-pennant-send");
    public static AnalyticsEvent NotificationOpened(string? title, string? text) => new("notification-pennant-open", ("notificationTitle", title), ("notificationText", text));
    /// <summary>
    /// Seconds go out as milliseconds, so 2.5 becomes 2500. The size is pixels divided by density,
    /// with at most two decimals: 1920 by 1080 at 96 gives 20x11.25. Invariant formatting keeps the
    /// decimal point on machines whose culture writes a comma.
    /// </summary>
    public static AnalyticsEvent PennantOpenLoadfinish(float seconds, PixelSize screen, double dotsPerInch) => new("app-pennant-open-loadFinish",
        ("loadTime", seconds * 1000), ("screenSize", FormattableString.Invariant($"{screen.Width / dotsPerInch:0.##}x{screen.Height / dotsPerInch:0.##}")),
        ("screenResolution", $"{screen.Width}x{screen.Height}"), ("osVersion", Environment.OSVersion.VersionString));
    public static AnalyticsEvent PennantHomepageLoadfinish(float loadTime) => new("app-pennant-homepage-loadFinish", ("loadTime", loadTime));
    public static AnalyticsEvent MainMenuViewOpened() => new("play-pennant-view");
    public static AnalyticsEvent HomeScreenStaminaTap() => new("stamina-homeScreen-tap");
    /// <summary>
    /// The keys don't follow the member names: errorTitle carries the Url and errorMessage the
    /// RequestError, while the list of backend errors has a key of its own.
    /// </summary>
    public static AnalyticsEvent BackendQueryErrorAnalyticEvent(BackendQueryErrorEvent m) => new("backend-query-error",
        ("errorCode", m.StatusCode), ("errorTitle", m.Url), ("errorMessage", m.RequestError), ("backendErrors", m.Errors), ("errorRequestType", m.RequestType));

    // account
    public static AnalyticsEvent LoginAttempt(string authMethod) => new("login-app-loginAttempt", ("authMethod", authMethod));
    public static AnalyticsEvent LoginSuccess() => new("login-app-loginSuccess");
    public static AnalyticsEvent LoginFailed(string authMethod, string error) => new("login-app-loginFailure", ("authMethod", authMethod), ("errorMessage", error));
    public static AnalyticsEvent PickYourStarPageOpened() => new("pick_your_star_page");
    public static AnalyticsEvent StarSelectionAnalyticEvent(StarSelectionEvent m) => new("star-selection",
        ("card-name", m.CardName), ("gender", m.Gender), ("edition", m.Edition), ("position", m.Position), ("detailed-position-primary", m.DetailedPosition),
        ("OVR", m.OVR), ("nationality", m.Nationality), ("club", m.Club), ("user_card_id", m.UserCardId));

    // settings and club
    public static AnalyticsEvent SettingViewOpened() => new("settings-pennant-view");
    public static AnalyticsEvent OpenSupportDesk() => new("settings-pennant-help");
    public static AnalyticsEvent SquadMuted() => new("settings-pennant-muteAll");
    public static AnalyticsEvent SquadUnMuted() => new("settings-pennant-unMuteAll");
    public static AnalyticsEvent RedeemSuccessAnalyticEvent(string code) => new("rewardCode-settings-redeemSuccess", ("code", code));
    public static AnalyticsEvent ClubProgressionViewOpened(string viewSource) => new("club-pennant-view", ("viewSource", viewSource));
    public static AnalyticsEvent ClubRankedUp(int newRank) => new("club-pennant-newRank", ("rank", newRank));

    // squad
    public static AnalyticsEvent DetailedCardClicked() => new("squadBuilding-pennant-detailedCard-view");
    public static AnalyticsEvent QuickSwap() => new("squadBuilding-pennant-quickSwap");
    public static AnalyticsEvent TraitsViewOpened() => new("tacticalTraits-pennant-view");
    public static AnalyticsEvent SquadViewOpened(SquadViewOpenedOrClosedAnalyticEvent m) => new("squads-pennant-view", Ratings(m));
    public static AnalyticsEvent SquadViewClosed(SquadViewOpenedOrClosedAnalyticEvent m) => new("squads-pennant-exit", Ratings(m));
    public static AnalyticsEvent SortButtonClicked() => new("cardsFilter-tapSort");
    public static AnalyticsEvent FilterButtonClicked() => new("cardsFilter-tapFilters");

    // match
    public static AnalyticsEvent PlayMatch(GameMode mode, int ovr, int stamina, string location) => new("match-pennant-playMatch", Play(mode, ovr, stamina, location));
    /// <summary>
    /// Carries neither mode nor location; those are told by the PlayMatch records.
    /// </summary>
    public static AnalyticsEvent MatchStarted(int ovr, int stamina) => new("match-pennant-matchStart", ("team_ovr", ovr), ("team_stamina", stamina));
    public static AnalyticsEvent MatchFound(float seconds) => new("match-pennant-loadScreen-matchFound", ("loadTime", seconds * 1000));
    public static AnalyticsEvent KeyEventClicked() => new("match-pennant-keyEvents");
    public static AnalyticsEvent HalfTimeReached(int scored, int conceded) => new("match-pennant-halftime", Score(scored, conceded));
    /// <summary>
    /// Both flags go out each time, true or false, so read the value and not the presence of a key.
    /// </summary>
    public static AnalyticsEvent HalfTimeActionsTriggered(bool subs, bool backToMatch) => new("match-pennant-halftime-action", ("tapSubs", subs), ("tapBackToMatch", backToMatch));
    public static AnalyticsEvent MatchInteractionsChosen(string action) => new("match-interaction-defendOrAttack-choose", ("action", action));
    /// <summary>
    /// Spreads the three pairs of Score and adds a fourth: 2 to 1 with 3 skips gives win, 2, 1 and
    /// userMatchSkip 3.
    /// </summary>
    public static AnalyticsEvent MatchEnded(int scored, int conceded, int skipCount) => new("match-pennant-matchEnd", [.. Score(scored, conceded), ("userMatchSkip", skipCount)]);
    public static AnalyticsEvent MatchSquadErrors(long code, string title, string message) => new("match-pennant-error", ("errorCode", code), ("errorTitle", title), ("errorMessage", message));
    public static AnalyticsEvent MatchStopperAnalyticEvent(AnalyticMatchStopperEvent m) => new("match-pennant-stoppers-playMatchStopped", ("injury-stopper", m.InjuryStopper));
    public static AnalyticsEvent InjuryHealedOrSwapInMatchAnalyticEvent(AnalyticInjuryHealedOrSwapEvent m) => new("match-pennant-injury-heal-or-swap",
        ("choice", m.Choice), ("card-name", m.CardName), ("edition", m.Edition), ("position", m.Position), ("detailed-position-primary", m.PrimaryPosition),
        ("currency-type", m.CurrencyType), ("RefillCost", m.RefillCost), ("Location", m.Location));

    // divisions
    public static AnalyticsEvent DivisionsPennantView() => new("divisions-pennant-view");
    public static AnalyticsEvent DivisionsPennantNewRank(int season, string seasonDesc, int rank, string rankDesc) =>
        new("divisions-pennant-newRank", ("season", season), ("season_desc", seasonDesc), ("rank", rank), ("rank_desc", rankDesc));
    public static AnalyticsEvent DivisionsPromotion() => new("ftue-pennant-division-promotion");

    /// <summary>
    /// Serves both the opening and the closing of the squad view, so the two records can be
    /// compared key by key. A key changed here changes in both.
    /// </summary>
    static Props Ratings(SquadViewOpenedOrClosedAnalyticEvent m) =>
        [("team_ovr", m.TeamOvr), ("starters_ovr", m.StartersOvr), ("bench_ovr", m.BenchOvr), ("traits_active", m.ActiveTraitsCount)];

    /// <summary>
    /// The mode goes out as text from TextOf, not as a number. A mode without a text there leaves
    /// game_mode empty, but the key stays.
    /// </summary>
    static Props Play(GameMode mode, int ovr, int stamina, string location) => [("game_mode", TextOf(mode)), ("team_ovr", ovr), ("team_stamina", stamina), ("Location", location)];

    /// <summary>
    /// The outcome is the user's and follows from the goals alone: 2 to 1 is a win, 0 to 1 a loss,
    /// 1 to 1 a draw. At half time it is therefore only the standing so far.
    /// </summary>
    static Props Score(int scored, int conceded) =>
        [("userOutcome", scored > conceded ? "win" : scored < conceded ? "loss" : "draw"), ("userGoalsScored", scored), ("userGoalsConceded", conceded)];

    /// <summary>
    /// The invariant culture keeps the sign the same whatever the machine's settings.
    /// </summary>
    static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The texts are written out, not taken from the member names, so renaming a member doesn't
    /// alter what is reported. A mode that isn't listed gives an empty string and no error, so a
    /// new one needs its own arm here.
    /// </summary>
    static string TextOf(GameMode mode) => mode switch
    {
        GameMode.DIVISIONS => "divisions",
        GameMode.LEAGUES => "leagues",
        GameMode.FTUE_GAME_1 => "FTUE game 1",
        GameMode.FTUE_GAME_2 => "FTUE game 2",
        GameMode.FTUE_GAME_3 => "FTUE game 3",
        _ => "",
    };
}
