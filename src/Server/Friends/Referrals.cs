namespace Velmora.Server.Friends;

/// <summary>What a player's invitations have brought.</summary>
public sealed class Referrals
{
    /// <summary>Also those who have deleted their club since: no step of the track pays twice.</summary>
    public int Brought { get; set; }

    /// <summary>When he sent the invitation that nobody has taken yet.</summary>
    public DateTimeOffset? OpenSince { get; set; }
}
