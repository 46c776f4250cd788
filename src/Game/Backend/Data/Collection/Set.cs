namespace Velmora.Game.Backend;

/// <summary>Some places in the album, for cards of one kind.</summary>
public sealed record Set
{
    public int Id { get; init; }

    /// <summary>Chooses the set's look.</summary>
    public string SetType { get; init; } = "";

    /// <summary>For analytics; the player reads <see cref="LocaKeyName"/>.</summary>
    public string SetName { get; init; } = "";

    /// <summary>3, 5 or 6.</summary>
    public int AmountOfCards { get; init; }

    public string Status { get; init; } = "";
    public List<Condition> Conditions { get; init; } = [];
    public string LocaKeyName { get; init; } = "";
    public string LocaKeyDescription { get; init; } = "";

    /// <summary>The cards that the set asks for by name.</summary>
    public List<TalentScoutCardData> SpecificPlayers { get; init; } = [];

    /// <summary>Not from the server: that of its last condition with a country.</summary>
    public string? CountryCode { get; init; }

    /// <summary>Not from the server: it lies on a tile that isn't still to come.</summary>
    public bool IsActive { get; init; }
}

public sealed record Condition(string? CountryName, string? CountryCode);

/// <summary>Only a set that the player has discovered has one.</summary>
public sealed class UserProgressionSet
{
    public int Id { get; set; }
    public int CompletedCards { get; set; }
    public int RequiredCards { get; set; }

    public int MissingCards => RequiredCards - CompletedCards;

    public bool IsCompleted => CompletedCards >= RequiredCards;
}
