using System.Text.Json.Serialization;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Rewards;

namespace Velmora.Server.Leagues;

public sealed class Season
{
    public required DateTimeOffset Begun { get; init; }
    public required List<SeasonMatch> Matches { get; init; }
    public List<SeasonTactics> Tactics { get; init; } = [];
    public int Points { get; set; }

    /// <summary>What its matches have paid of each kind. The track and the free kick come on top.</summary>
    public Dictionary<string, int> Paid { get; init; } = [];

    /// <summary>The bundle that its free kick has won.</summary>
    public string? FreeKick { get; set; }

    /// <summary>What was in it.</summary>
    public GivenReward? Prize { get; set; }

    /// <summary>The id of the free kick's boost that counts in it.</summary>
    public int? Boost { get; set; }

    /// <summary>The client has shown what it has brought.</summary>
    public bool IsTold { get; set; }

    [JsonIgnore]
    public int Played => Matches.Count(match => match.Score != null);

    [JsonIgnore]
    public SeasonMatch? Next => Matches.Find(match => match.Score == null);

    [JsonIgnore]
    public bool IsOver => Played == Matches.Count;
}

/// <param name="Opponent">The id of one of the tier's elevens.</param>
public sealed record SeasonMatch(string Id, string Opponent)
{
    /// <summary>None until it is played. The player is at home.</summary>
    public Score? Score { get; set; }
}

/// <summary>What both sides play for some matches, by the tactics' names.</summary>
/// <param name="Match">It begins when this many are played.</param>
public sealed record SeasonTactics(int Match, int Lasts, string Opponent)
{
    public string? Player { get; set; }
}
