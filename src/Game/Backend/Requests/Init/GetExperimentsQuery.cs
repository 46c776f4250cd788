/*
 * Asks for the player's feature switches and offers them as properties. The answer stays a
 * dictionary of dictionaries, with the experiment as outer key and the flag as inner key, named as
 * in the query text. Get reads through both levels, and IsOn turns the text it finds into a bool.
 * A new switch therefore needs a field in the query and a property that spells both names the same
 * way; a misspelt name in a property raises no error and reads as off.
 */
namespace Velmora.Game.Backend;

/// <summary>The features that the server switches on for this player.</summary>
public sealed class GetExperimentsQuery() : BackendQuery<Experiments>("experiments", """
    query Experiments { experiments {
      staminaInjuryExperiment { staminaEnabled injuryEnabled }
      leaguesExperiment { leaguesEnabled }
      leaguesOpponentTacticsExperiment { enabled }
      freekickExperiment { freekickEnabled }
      collectionsExperiment { collectionsEnabled }
      cardTrainingExperiment { cardTrainingEnabled }
      swapsExperiment { swapsEnabled }
      leaderboardExperiment { leaderboardEnabled }
      rotatingEventsExperiment { rotatingEventsEnabled }
      dueloAfterFtueExperiment { enabled }
      defaultGameModeExperiment { gameMode }
      ftueExperiment { ftueEnabled }
      ftueFeedbackV1Experiment { ftueFeedbackEnabled }
      matchFeedbackExperiment { enabled }
      referralsExperiment { enabled }
      redeemPromoCodeExperiment { redeemPromoCodeEnabled }
      loginStreakExperiment { enabled }
      iaaExperiment { iaaEnabled }
    } }
    """);

/// <summary>The switches, each under its experiment. One that the server leaves out is off.</summary>
public sealed class Experiments : Dictionary<string, Dictionary<string, string>>
{
    /// <summary>
    /// Stamina and injury share one experiment but are read apart: staminaEnabled "true" with
    /// injuryEnabled "false" gives true here and false below.
    /// </summary>
    public bool StaminaEnabled => IsOn("staminaInjuryExperiment", "staminaEnabled");
    public bool InjuryEnabled => IsOn("staminaInjuryExperiment", "injuryEnabled");
    public bool LeaguesEnabled => IsOn("leaguesExperiment", "leaguesEnabled");
    /// <summary>
    /// Some experiments call their flag just "enabled" and others give it a longer name, so copy it
    /// from the query and don't derive it.
    /// </summary>
    public bool LeagueTacticsEnabled => IsOn("leaguesOpponentTacticsExperiment", "enabled");
    public bool LeaguesFreeKickEnabled => IsOn("freekickExperiment", "freekickEnabled");
    public bool CollectionBoardEnabled => IsOn("collectionsExperiment", "collectionsEnabled");
    public bool TrainingEnabled => IsOn("cardTrainingExperiment", "cardTrainingEnabled");
    public bool SwapsEnabled => IsOn("swapsExperiment", "swapsEnabled");
    public bool LeaderboardEnabled => IsOn("leaderboardExperiment", "leaderboardEnabled");
    public bool LeaderboardEventEnabled => IsOn("rotatingEventsExperiment", "rotatingEventsEnabled");
    public bool DueloAfterFtueEnabled => IsOn("dueloAfterFtueExperiment", "enabled");

    /// <summary>A match of the versus event leads to the leagues.</summary>
    public bool DueloRedirectsToLeagues => Get("defaultGameModeExperiment", "gameMode") == "LEAGUES";

    public bool FtueEnabled => IsOn("ftueExperiment", "ftueEnabled");
    /// <summary>
    /// The property says V2 and the experiment V1; the strings decide what is read.
    /// </summary>
    public bool FtueV2Enabled => IsOn("ftueFeedbackV1Experiment", "ftueFeedbackEnabled");
    public bool FeedbackImprovementsEnabled => IsOn("matchFeedbackExperiment", "enabled");
    public bool FriendsReferralEnabled => IsOn("referralsExperiment", "enabled");
    public bool RedeemPromoCodeEnabled => IsOn("redeemPromoCodeExperiment", "redeemPromoCodeEnabled");
    public bool LoginStreakEnabled => IsOn("loginStreakExperiment", "enabled");
    public bool IAAEnabled => IsOn("iaaExperiment", "iaaEnabled");

    /// <summary>
    /// TryParse ignores case and doesn't throw: "true" and "True" are on, while null, "1" or any
    /// other text is off.
    /// </summary>
    bool IsOn(string experiment, string flag) => bool.TryParse(Get(experiment, flag), out var isOn) && isOn;

    /// <summary>
    /// A missing experiment gives null, at which the ?. stops, and a missing flag gives null as
    /// well. The "this." is needed because GetValueOrDefault is an extension method.
    /// </summary>
    string? Get(string experiment, string flag) => this.GetValueOrDefault(experiment)?.GetValueOrDefault(flag);
}
