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

    /// <summary>The opponent of his latest free kick. That of a last match is shown when the next season has begun.</summary>
    public string? FreeKickAgainst { get; set; }

    /// <summary>The points of his best season in this tier.</summary>
    public int Best { get; set; }

    /// <summary>The points of all his seasons here.</summary>
    public int Prestige { get; set; }
}
