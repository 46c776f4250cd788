/*
 * Builds from the tutorial's script what a match needs to be played: the opponent's team, the
 * footballers and the goals of both halves. From puts it together, with Squad, Footballer and Goal
 * each converting one kind of script entry. The footballer's id ties the results together, as
 * squad places and goals refer to their footballers by nothing else.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Tutorial;

/// <summary>A match of the classic tutorial, played without the server. Its halves hold goals only, with the scorer as both footballers.</summary>
public sealed record ScriptedMatch(
    string MatchId, string PlayerUsername, string OpponentUsername, string OpponentSquadName, string OpponentProfilePictureUrl,
    UserSquadById OpponentSquad, List<UserFootballer> OpponentFootballers, IReadOnlyList<EventData> FirstHalf, IReadOnlyList<EventData> SecondHalf)
{
    const int SecondHalfMinute = 45;

    /// <summary>All of it is new at each call: the match changes what it gets.</summary>
    public static ScriptedMatch From(FtueData script, FtueData.Match match)
    {
        // Takes the rosters of all the script's matches, not just this one's. Where an id occurs
        // twice the first entry wins, so a card's numbers can differ from those that Squad
        // averages.
        var footballers = script.Matches.SelectMany(any => any.OpponentSquad.Roster).DistinctBy(entry => entry.Id).Select(Footballer);
        // A goal in minute 44 belongs to the first half, one in minute 45 to the second. Script
        // order is kept, and a half without goals yields an empty list, since a lookup has no
        // missing keys.
        var goals = match.NarrativeData.Where(told => told.Event == "GOAL").Select(Goal).ToLookup(goal => goal.Time < SecondHalfMinute);
        return new(
            match.FtueMatchId, script.Profile.Username, match.OpponentProfile.Username, match.OpponentClub?.Name ?? "", match.OpponentProfile.ProfilePicUrl,
            Squad(match), [.. footballers], [.. goals[true]], [.. goals[false]]);
    }

    /// <summary>The script has no numbers for the team: they are those of its average card.</summary>
    static UserSquadById Squad(FtueData.Match match)
    {
        var eleven = match.OpponentSquad.Roster.DistinctBy(entry => entry.Id).ToList();
        // An empty roster gives 0, where Average alone would throw. Halves round to the even
        // number: 80 and 81 make 80, 81 and 82 make 82.
        int Average(Func<SquadRosterFtueEntry, int> stat) => (int)Math.Round(eleven.Select(stat).DefaultIfEmpty().Average());
        return new()
        {
            Name = "Temp name",
            SquadClubInfo = match.OpponentClub,
            Roster = eleven.ConvertAll(Place),
            TeamOvr = Average(entry => entry.Rating),
            TeamAtk = Average(entry => entry.Attack),
            TeamDef = Average(entry => entry.Defense),
            TeamPos = Average(entry => entry.Possession),
            TeamPre = Average(entry => entry.Pressing),
        };
    }

    /// <summary>
    /// A pitch area that can't be parsed becomes the enum's default value instead of failing the
    /// match.
    /// </summary>
    static UserFootballer Footballer(SquadRosterFtueEntry entry)
    {
        // Splits at the first space only: "Ana de Sol" gives "Ana" and "de Sol". A single name
        // becomes the last name, and the first stays empty.
        var names = entry.Name.Split(' ', 2);
        return new()
        {
            FootballerId = entry.Id,
            Stamina = 100,
            CardData = new()
            {
                // the screens of a match tell cards apart by it
                UserCardId = entry.Id,
                CardName = entry.Name,
                Stats = new() { Attack = entry.Attack, Defense = entry.Defense, Pressing = entry.Pressing, Possession = entry.Possession },
                HeadshotAssetSource = entry.Image,
                OverallRating = entry.Rating,
                Edition = entry.Edition,
                Template = entry.Template,
                Rarity = entry.Rarity,
                PrimaryPitchArea = Enum.TryParse<EPitchAreaType>(entry.PitchArea, out var area) ? area : default,
                Player = new()
                {
                    Country = entry.Country,
                    CountryCode = entry.CountryCode,
                    Position = DataUtil.PositionFromAcronym(entry.PositionalLane),
                    FirstName = names.Length > 1 ? names[0] : "",
                    LastName = names[^1],
                },
            },
        };
    }

    /// <summary>
    /// Keeps the pitch area as the script's text, whereas Footballer parses it.
    /// </summary>
    static SquadRosterEntry Place(SquadRosterFtueEntry entry) => new()
    {
        FootballerId = entry.Id,
        PitchArea = entry.PitchArea,
        PositionalLane = entry.PositionalLane,
        PitchAreaRelativeCoords = entry.PitchAreaRelativeCoords,
    };

    /// <summary>
    /// Any contender but exactly "HOME" counts as the away side.
    /// </summary>
    static EventData Goal(FtueData.Narrative told) => new()
    {
        Type = MatchEventType.Goal,
        IsHome = told.Contender == "HOME",
        Time = told.Minute,
        Footballer1Id = told.FootballerId,
        Footballer2Id = told.FootballerId,
        Narrative = told.NarrativeBeats,
    };
}
