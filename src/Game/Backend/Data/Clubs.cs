/*
 * Gives a player's club and a squad owner's club the same members through one abstract base; each
 * text starts empty, not null, until it is filled.
 */
namespace Velmora.Game.Backend;

public abstract class ClubInfo
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string CrestId { get; set; } = "";
    public string CrestUrl { get; set; } = "";
    public string PrimaryColor { get; set; } = "";
    public string SecondaryColor { get; set; } = "";
}

/// <summary>A player's club.</summary>
public sealed class UserClub : ClubInfo;

/// <summary>The club of a squad's owner.</summary>
public sealed class SquadClubInfo : ClubInfo;
