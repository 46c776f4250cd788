namespace Velmora.Game.Squad;

/// <summary>The situation of the squad screen, and what it allows. Game states set the context, which stays until the next one does; screens set the action.</summary>
public sealed class SquadStateController
{
    public ESquadScreenState SquadScreenState { get; set; }

    public ESquadActionState SquadActionState { get; set; }

    public ESquadContextState SquadContextState { get; set; }

    /// <summary>All substitutions of this half time have been made once.</summary>
    public bool SquadSubFull { get; set; }

    public bool IsIdle => SquadActionState == ESquadActionState.Idle;

    public bool IsHomeSquad => SquadContextState != ESquadContextState.PreGameAway;

    public bool IsPreGame => SquadContextState is ESquadContextState.PreGameHome or ESquadContextState.PreGameAway;

    public bool IsHalfGame => SquadContextState == ESquadContextState.HalfTime;

    public bool AllowCardMove => IsIdle && !IsPreGame;

    public bool AllowInspector => SquadContextState == ESquadContextState.FullSquad || IsHalfGame && IsIdle;

    public bool AllowSaveChangeToSquad => SquadContextState == ESquadContextState.FullSquad;

    public bool AllowTraitsDrawer => !IsPreGame;
}
