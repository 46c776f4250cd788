using System.Text.Json.Serialization;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>
/// A short match as it is stored. It is born with its first half played, waits at half time, and is over when the second is played.
/// Its player is always at home. Stored ones are read for a week: a new member needs a default, any other change a step in <see cref="MatchTables"/>.
/// </summary>
public sealed class Match
{
    public required string Id { get; init; }
    public required string PlayerId { get; init; }

    /// <summary>A match of a season in this league. It has no pause and no commentary, and is over as soon as it is stored.</summary>
    public int? League { get; init; }

    public required DateTimeOffset Started { get; init; }
    public required string SquadId { get; init; }
    public required string SquadName { get; init; }
    public required Placed[] Starters { get; init; }
    public required Rival Opponent { get; init; }

    /// <summary>How much better the opponent's overall was at kick-off.</summary>
    public required int Handicap { get; init; }

    public List<Moment> Moments { get; init; } = [];

    /// <summary>The lines for each of the moments.</summary>
    public List<string[]> Commentary { get; init; } = [];
    public HashSet<string> UsedLines { get; init; } = [];

    public List<Substitution> Substitutions { get; init; } = [];

    /// <summary>The player has yet to say whether an injured card of the latest half is swapped.</summary>
    public bool InjuryIsOpen { get; set; }
    public int? SkippedMoment { get; set; }

    /// <summary>A socket goes on after this many frames.</summary>
    public int FramesSent { get; set; }

    /// <summary>There from the moment the match is settled.</summary>
    public XpReport? Xp { get; set; }

    [JsonIgnore]
    public bool IsOver => Xp is not null;

    [JsonIgnore]
    public Score Score => Score.After(Moments);

    /// <summary>The player's eleven after all substitutions so far.</summary>
    public Placed[] Lineup() => Substitutions.Aggregate(Starters, (lineup, swap) =>
        [.. lineup.Select(place => place.Card.Id == swap.Out ? place with { Card = swap.In } : place)]);

    /// <summary>The player's cards to which this happened.</summary>
    public List<string> Own(MomentKind kind) => [.. Moments.Where(moment => moment.Home && moment.Kind == kind).Select(moment => moment.Card)];
}

public sealed record Substitution(string Out, OwnedCard In, bool ForInjury);

/// <summary>A player's latest match.</summary>
/// <param name="WaitsUntil">Until then it waits at half time for a player without a socket. Null when it is over.</param>
public sealed record LatestMatch(string Id, DateTimeOffset? WaitsUntil);

/// <summary>A search for an opponent. The match that it finds takes its id.</summary>
public sealed record MatchTicket(string Id, string SquadId);
