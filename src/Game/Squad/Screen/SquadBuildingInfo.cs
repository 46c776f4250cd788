namespace Velmora.Game.Squad;

/// <param name="PlayAction">Runs at Play, unless somebody is injured.</param>
/// <param name="CloseAction">With it the screen has a close button, which runs it once.</param>
/// <param name="TriggerStaminaPanel">For screens that can open with the stamina overlay.</param>
/// <param name="IsSentOff">At half time: whether a footballer has seen red.</param>
public sealed record SquadBuildingInfo(Action? PlayAction = null, Action? CloseAction = null, bool TriggerStaminaPanel = false, Func<string?, bool>? IsSentOff = null);
