namespace Velmora.Game.Account;

/// <summary>The sign-in screen is about to open, for this reason.</summary>
public readonly record struct LoginTriggerEvent(LoginTrigger LoginTrigger);

/// <summary>A player has signed in, and his data is loaded.</summary>
/// <param name="Platform">How he did it: one of <see cref="Connections"/>.</param>
public readonly record struct LoginEvent(string Platform, bool IsGuest);

/// <summary>The player has tried to sign in on the sign-in screen.</summary>
public readonly record struct LoginFinishedEvent(string AuthMethod, bool Success);
