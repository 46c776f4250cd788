/*
 * Carries a ranking's time span, its best entries and the player's own entry, kept apart so that
 * it can be told when he isn't in the list; it may be null.
 */
namespace Velmora.Game.Backend;

/// <summary>The best of a leaderboard, and where the player stands.</summary>
public sealed class VelmoraLeaderboard
{
    public DateTime? StartTime { get; set; }
    public DateTime? EndTime { get; set; }
    public List<UserPosition> Top20 { get; set; } = [];
    public UserPosition? UserPosition { get; set; }
}

public sealed class UserPosition
{
    public int Score { get; set; }
    public int Rank { get; set; }
    public string Username { get; set; } = "";
    public string UserId { get; set; } = "";
    public string CrestUrl { get; set; } = "";
    public bool IsBlacklisted { get; set; }
}
