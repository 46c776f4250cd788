/*
 * Takes the result of matchmaking, which is told as player against opponent, and turns it into a
 * MatchDetails, which is told as home against away. HomeTeam decides who goes where and is passed
 * on, so that MatchDetails can find the player's side again.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The match that matchmaking found.</summary>
public sealed class InstantMatchDetails
{
    public string MatchId { get; set; } = "";

    /// <summary>The player is the home team.</summary>
    public bool HomeTeam { get; set; }

    public string PlayerSquadName { get; set; } = "";
    public string PlayerSquadId { get; set; } = "";
    public string OpponentUsername { get; set; } = "";
    public string OpponentSquadName { get; set; } = "";
    public string OpponentSquadId { get; set; } = "";
    public string ScheduledOn { get; set; } = "";

    [JsonProperty("opponentProfilePicture")]
    public string OpponentProfilePictureUrl { get; set; } = "";

    public int OpponentTierId { get; set; }
    public string OpponentTierName { get; set; } = "";
    public string OpponentDivision { get; set; } = "";

    /// <summary>
    /// The caller supplies the player's name because this class holds only the opponent's.
    /// Competition and Status keep their empty defaults in the result, and OpponentTierName isn't
    /// carried over.
    /// </summary>
    public MatchDetails ToMatchDetails(string playerUsername)
    {
        var player = (User: playerUsername, SquadId: PlayerSquadId, SquadName: PlayerSquadName);
        var opponent = (User: OpponentUsername, SquadId: OpponentSquadId, SquadName: OpponentSquadName);
        // When HomeTeam is false, the opponent's user, squad id and squad name become the home
        // side and the player's the away side. Moving each side as one tuple keeps its three
        // values together.
        var (home, away) = HomeTeam ? (player, opponent) : (opponent, player);
        return new()
        {
            MatchId = MatchId,
            ScheduledOn = ScheduledOn,
            PlayerIsHomeTeam = HomeTeam,
            OpponentProfileUrl = OpponentProfilePictureUrl,
            OpponentDivision = OpponentDivision,
            OpponentTierId = OpponentTierId,
            HomeUsername = home.User,
            HomeSquadId = home.SquadId,
            HomeSquadName = home.SquadName,
            AwayUsername = away.User,
            AwaySquadId = away.SquadId,
            AwaySquadName = away.SquadName,
        };
    }
}
