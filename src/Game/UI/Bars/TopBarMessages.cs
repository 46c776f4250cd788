namespace Velmora.Game.UI;

/// <summary>A counter in the top bar was pressed.</summary>
public readonly record struct TopBarCurrencyClickedEvent;

/// <summary>The player goes to look at his club's level.</summary>
/// <param name="ViewSource">Where he was.</param>
public readonly record struct ClubProgressionViewOpenedAnalyticEvent(string ViewSource);

/// <summary>The team's stamina in the top bar was pressed.</summary>
public readonly record struct ShowHideStaminaOverlayEvent;

/// <summary>The number of traits in the top bar was pressed.</summary>
public readonly record struct ToggleTraitsDrawer;

/// <summary>The team's overall in the top bar was pressed.</summary>
public readonly record struct OverallClickedEvent;

public enum ESquadType
{
    Player = 0,
    Opponent = 1,
}

/// <summary>Before a match, this side's eleven is presented.</summary>
public readonly record struct PreMatchShowSquadEvent(ESquadType SquadType);

/// <summary>A tactic begins to lift the team's stats, or has ended.</summary>
public readonly record struct LeagueBoostEvent(bool IsActive, int AttBoost = 0, int DefBoost = 0, int PosBoost = 0, int PreBoost = 0);

/// <summary>The top bar of a squad screen shows that the squad's stamina runs low.</summary>
public readonly record struct MidLowStaminaEvent;
