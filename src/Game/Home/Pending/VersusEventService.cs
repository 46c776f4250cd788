using Avalonia.Media;

namespace Velmora.Game.Home;

public enum TeamSide
{
    None = 0,
    Left = 1,
    Right = 2,
}

public sealed record VersusEventData(string EventId);

/// <summary>No versus event is on.</summary>
public sealed class VersusEventService
{
    public bool HasActiveEvent => false;

    /// <summary>A match has moved the player in the event's ranking.</summary>
    public bool HasNewRank { get; set; }

    /// <summary>The player has chosen his side in the active event.</summary>
    public bool IsTeamSelected => TeamSide != TeamSide.None;

    public TeamSide TeamSide { get; set; }

    /// <summary>The names under which the active event's configuration has the pictures of each side's tokens.</summary>
    public (string Left, string Right) TokenRewardNames => ("", "");
    public (IImage Face, IImage Text)? GetSelectedSideImages() => null;

    /// <summary>A side's colour in the active event, and that of a text on it where the event sets one. None without a side.</summary>
    public (Color Tint, Color? Text)? GetSideColors(TeamSide side) => null;

    public Task GetLatest() => Task.CompletedTask;
}
