namespace Velmora.Server.Leagues;

/// <summary>Where a player stands in one league.</summary>
public sealed class PlayerLeague
{
    public required string Id { get; init; }
    public required int League { get; init; }
    public required string Squad { get; init; }

    /// <summary>The id of the one in which he plays. All below it are completed.</summary>
    public required int Tier { get; set; }

    /// <summary>One that has no match left stays until the client asks for the next.</summary>
    public required Season Season { get; set; }

    /// <summary>The one before it, as long as the client hasn't shown what it has brought.</summary>
    public EndedSeason? Ended { get; set; }

    /// <summary>The opponent of his latest free kick. That of a last match is shown when the next season has begun.</summary>
    public string? FreeKickAgainst { get; set; }

    /// <summary>The points of his best season in this tier.</summary>
    public int Best { get; set; }

    /// <summary>The points of all his seasons here.</summary>
    public int Prestige { get; set; }

    /// <summary>One that a climb cuts short has something to tell, too. The tutorial looks back at nothing: it goes on by itself.</summary>
    public void Begin(Season season)
    {
        if (Season is { Played: > 0, IsTold: false } && League != Content.League.Tutorial)
            Ended = new(Tier, Season);
        Season = season;
    }
}

/// <param name="Tier">In which it was played.</param>
public sealed record EndedSeason(int Tier, Season Season);
