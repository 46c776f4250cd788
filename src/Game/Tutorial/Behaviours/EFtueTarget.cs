namespace Velmora.Game.Tutorial;

/// <summary>The things on the screens that the script can name.</summary>
public enum EFtueTarget
{
    LeaguePlay,
}
