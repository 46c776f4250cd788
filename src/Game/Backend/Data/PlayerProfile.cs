/*
 * Carries a player's public profile from JSON: identity, counts, club, best cards and likes.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What everybody may see of a player.</summary>
public sealed class PlayerProfile
{
    public string UserId { get; set; } = "";
    public string Username { get; set; } = "";
    public string ProfilePictureUrl { get; set; } = "";
    public int CardCount { get; set; }
    public int CompletedSetsCount { get; set; }
    /// <summary>
    /// Null when the JSON brings no club, as with ClubProgression; TopCards starts as an empty list
    /// instead.
    /// </summary>
    public UserClub? Club { get; set; }
    public List<CardData> TopCards { get; set; } = [];

    [JsonProperty("likesReceivedCount")]
    public int Likes { get; set; }

    [JsonProperty("isLikedByMe")]
    public bool AlreadyLiked { get; set; }

    public ClubProgression? ClubProgression { get; set; }
}
