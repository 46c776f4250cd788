/*
 * Turns a stored match into the ordered messages that its socket sends. Of rebuilds the whole list
 * from the match on each call, and MatchTeller skips as many frames as it has already counted as
 * sent. That works only while frames already handed out keep their place, so anything new has to
 * come after them. Phase and Moment both go through Event, which wraps them in the same envelope.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Matches.Engine;

namespace Velmora.Server.Matches;

/// <param name="Name">What it tells: "MatchStart", "Goal", "HalftimeStarted" and so on.</param>
sealed record Frame(string Name, JsonObject Message);

/// <summary>A match as its socket tells it. The list only ever grows at its end, so a count says where to go on.</summary>
static class MatchFrames
{
    /// <summary>It counts from the frame's arrival, while the client still shows the first half; the client shortens it.</summary>
    static readonly int HalfTimeSeconds = (int)MatchStream.Patience.TotalSeconds - 100;

    public static IEnumerable<Frame> Of(Match match)
    {
        // Moments are keyed by their index in the whole match, not in their half, as Moment needs
        // it for the commentary and the score. A half without moments gives an empty group, not an
        // error.
        var halves = match.Moments.Index().ToLookup(told => told.Item.Minute <= MatchEngine.HalfMinutes, told => Moment(match, told.Index));
        Frame[] first =
        [
            Phase("MatchStart", 0), .. halves[true], Phase("FirstHalfEnd", 45),
            new("HalftimeStarted", Message("HalftimeStarted", new() { ["halfTimeInterval"] = HalfTimeSeconds })),
        ];
        // Until the match is over the list stops at half time. Afterwards the same first part
        // comes again with the rest behind it, which keeps the count of sent frames valid.
        return match.IsOver ? [.. first, Phase("SecondHalfStart", 45), .. halves[false], Phase("MatchEnd", 90)] : first;
    }

    static Frame Phase(string name, int minute) => Event(name, 0, "Phase", [], new()
    {
        ["time"] = $"{minute}",
        ["outcome_action"] = new JsonObject { ["outcome_action_type"] = name },
    });

    /// <summary>
    /// The frame's id is the index plus one, because phases use 0.
    /// </summary>
    static Frame Moment(Match match, int index)
    {
        var moment = match.Moments[index];
        // A save is told from the side of the one who made it: for a home moment of this kind the
        // actor is Other and the team "away".
        var (actor, other, home) = moment.Kind == MomentKind.Save ? (moment.Other, moment.Card, !moment.Home) : (moment.Card, moment.Other, moment.Home);
        // Take(index) leaves the moment itself out, so a goal is weighed by the score before it.
        var loud = moment.Intensity(Score.After(match.Moments.Take(index)));
        // The other side gets two less, but at least 1: 5 gives 3, and 2 gives 1.
        var quiet = Math.Max(1, loud - 2);
        return Event($"{moment.Kind}", index + 1, "Footballer", match.Commentary[index], new()
        {
            ["time"] = $"{moment.Minute}",
            ["home_intensity_score"] = moment.Home ? loud : quiet,
            ["away_intensity_score"] = moment.Home ? quiet : loud,
            ["outcome_action"] = new JsonObject { ["actor_ids"] = new JsonArray(actor), ["outcome_action_type"] = $"{moment.Kind}", ["team"] = home ? "home" : "away" },
            ["build_up_actions"] = new JsonArray(new JsonObject { ["actor_ids"] = new JsonArray(other), ["tactical_traits"] = new JsonArray() }),
        });
    }

    static Frame Event(string name, int id, string kind, string[] lines, JsonObject happened) => new(name, Message("MatchEvent", new()
    {
        ["momentId"] = id,
        ["eventType"] = $"{kind}Event",
        ["event"] = new JsonObject { [kind] = happened },
        ["narrative"] = new JsonObject { ["data"] = new JsonArray([.. lines.Select(line => (JsonNode)line)]) },
    }));

    static JsonObject Message(string type, JsonObject data) => new() { ["type"] = type, ["version"] = 1, ["data"] = data };
}
