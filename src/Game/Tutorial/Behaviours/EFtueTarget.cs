namespace Velmora.Game.Tutorial;

/// <summary>What a step of the script can point at or hide. Each name stands on a behaviour in the layout of some screen.</summary>
public enum EFtueTarget
{
    // squad
    SquadPlay,
    LeaguePlay,
}
