using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Who the player is.</summary>
public sealed class UserDetails
{
    public string CoreId { get; set; } = "";
    public string PlatformId { get; set; } = "";
    public string Username { get; set; } = "";

    /// <summary>The code by which friends name the player who invited them.</summary>
    public string InviteCode { get; set; } = "";

    public string Email { get; set; } = "";
    public string ProfilePictureUrl { get; set; } = "";
    public bool FtueCompleted { get; set; }

    [JsonProperty("createdAt")]
    public DateTime DateCreated { get; set; }

    public string Language { get; set; } = "";
    public DateTime? FtueStaminaTutorialCompletedAt { get; set; }
    public DateTime? FtueCardSkillsTutorialCompletedAt { get; set; }
}
