/*
 * Loads the scripted matches of the tutorial in one request, with the clubs, opponents, line-ups
 * and narrated events that they need. The answer is read at user.initFtue into InitFtue, which
 * holds an optional token and an FtueData. From there the path goes down through Match to the
 * opponent's Eleven and to the list of Narrative events.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The matches of the classic tutorial, told in this language. It can be asked without a player.</summary>
public sealed class GetFtueInitDataQuery(string userLanguage) : BackendQuery<InitFtue>("user.initFtue", $$"""
    query User($userLanguage:String) { user { initFtue (userLanguage : $userLanguage) { token ftueData {
      ftueUserId profile { username profilePicUrl } club { {{Selection.Club}} }
      matches {
        ftueMatchId ftueUserSide opponentClub { {{Selection.Club}} } opponentProfile { username profilePicUrl }
        opponentSquad { roster {
          name footballerId positionalLane pitchArea attack defense possession pressing rating countryCode country edition template rarity
          pitchAreaRelativeCoords { x y } headshotSource { baseUrl hash }
        } }
        narrativeData { assistIds narrativeBeats contender minute event footballerId outcome { home away } }
      }
    } } } }
    """, new { userLanguage });

/// <param name="Token">With it the tutorial could be played before a sign-in; empty when the server gives none.</param>
public sealed record InitFtue(string? Token, FtueData FtueData);

/// <summary>
/// FtueUserId can be null, while the profile, club and matches are declared as present.
/// </summary>
public sealed record FtueData(string? FtueUserId, FtueData.Person Profile, UserClub Club, List<FtueData.Match> Matches)
{
    public sealed record Person(string Username, string ProfilePicUrl);

    /// <summary>
    /// The opponent's club is asked for with the same Selection.Club as the player's, but is read
    /// as SquadClubInfo and can be null.
    /// </summary>
    public sealed record Match(string FtueMatchId, SquadClubInfo? OpponentClub, Person OpponentProfile, Eleven OpponentSquad, List<Narrative> NarrativeData);

    public sealed record Eleven(List<SquadRosterFtueEntry> Roster);

    /// <param name="Contender">"HOME" is the player.</param>
    public sealed record Narrative(string Event, string Contender, int Minute, string FootballerId, List<string>? NarrativeBeats, List<string>? AssistIds = null, Score? Outcome = null);

    /// <summary>
    /// Goals of both sides as a narrative event reports them; an event without an outcome has a
    /// null Score.
    /// </summary>
    public sealed record Score(int Home, int Away);
}

/// <summary>
/// A footballer in the opponent's line-up. The stats lie flat on the entry, not in a nested object
/// as on the shop's cards. Text members start empty, so a field that is absent from the answer
/// leaves "" and not null.
/// </summary>
public sealed class SquadRosterFtueEntry
{
    /// <summary>
    /// The server calls it footballerId; without this name Id would stay empty.
    /// </summary>
    [JsonProperty("footballerId")]
    public string Id { get; set; } = "";

    public string Name { get; set; } = "";
    public string PositionalLane { get; set; } = "";
    public string PitchArea { get; set; } = "";
    public int Attack { get; set; }
    public int Defense { get; set; }
    public int Possession { get; set; }
    public int Pressing { get; set; }
    public int Rating { get; set; }
    public string CountryCode { get; set; } = "";
    public string Country { get; set; } = "";
    public string Edition { get; set; } = "";
    public string Template { get; set; } = "";
    public string Rarity { get; set; } = "";
    /// <summary>
    /// Null when the answer has no coordinates, so check it before placing the footballer.
    /// </summary>
    public PitchAreaRelativeCoords? PitchAreaRelativeCoords { get; set; }

    [JsonProperty("headshotSource")]
    public ImageAssetSource? Image { get; set; }
}
