namespace Velmora.Game.Cards;

/// <summary>What the training screen is opened with.</summary>
/// <param name="SquadId">The squad whose cards can be trained; the active one when none is named.</param>
/// <param name="LeagueId">The league in which the squad plays, if any.</param>
public sealed record TrainingViewInfo(string? SquadId = null, int? LeagueId = null);
