namespace Velmora.Game.Events;

/// <summary>The player has pressed the versus event's banner.</summary>
public readonly record struct EventBannerTapped;

/// <param name="Side">The name of the team that he has joined.</param>
public readonly record struct DueloChooseSide(string Side);

/// <summary>His points have reached a step of the event's track.</summary>
public readonly record struct DueloLevelUpAnalyticEvent(string SourceName, int Level);
