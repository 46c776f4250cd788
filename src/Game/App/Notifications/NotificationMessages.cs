namespace Velmora.Game.App;

/// <summary>The desktop has shown a notification of the game.</summary>
public readonly record struct NotificationSentAnalyticEvent;

/// <summary>The player has come back by pressing a notification.</summary>
public readonly record struct NotificationOpenedAnalyticEvent(string? Title, string? Text);
