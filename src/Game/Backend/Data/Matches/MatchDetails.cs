/*
 * Names the home and away sides of a match and works out from PlayerIsHomeTeam which of them is
 * the player's. The members marked JsonIgnore never come from JSON: code sets them, as
 * InstantMatchDetails.ToMatchDetails does, or they are computed at each read.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Who plays whom.</summary>
public sealed class MatchDetails
{
    public string MatchId { get; set; } = "";
    public string HomeUsername { get; set; } = "";
    public string AwayUsername { get; set; } = "";
    public string HomeSquadName { get; set; } = "";
    public string AwaySquadName { get; set; } = "";
    public string HomeSquadId { get; set; } = "";
    public string AwaySquadId { get; set; } = "";
    public string Competition { get; set; } = "";

    /// <summary>The server's own text.</summary>
    public string ScheduledOn { get; set; } = "";

    public string Status { get; set; } = "";

    // the live match sets the rest

    [JsonIgnore]
    public bool PlayerIsHomeTeam { get; set; }

    [JsonIgnore]
    public string OpponentProfileUrl { get; set; } = "";

    [JsonIgnore]
    public string OpponentDivision { get; set; } = "";

    [JsonIgnore]
    public int OpponentTierId { get; set; }

    /// <summary>
    /// PlayerIsHomeTeam must be set first. It starts as false, so on a freshly read object this
    /// gives AwayUsername, and the opponent's members give the home side.
    /// </summary>
    [JsonIgnore]
    public string PlayerUsername => PlayerIsHomeTeam ? HomeUsername : AwayUsername;

    [JsonIgnore]
    public string OpponentUsername => PlayerIsHomeTeam ? AwayUsername : HomeUsername;

    [JsonIgnore]
    public string OpponentSquadId => PlayerIsHomeTeam ? AwaySquadId : HomeSquadId;
}
