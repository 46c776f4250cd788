namespace Velmora.Game.Account;

/// <summary>The sign-in screen is about to open, for this reason.</summary>
public readonly record struct LoginTriggerEvent(LoginTrigger LoginTrigger);

/// <summary>A player has signed in; requests go out as his, but his data isn't loaded yet. One who comes back with his stored key isn't told of.</summary>
/// <param name="Platform">How he did it: one of <see cref="Connections"/>.</param>
public readonly record struct LoginEvent(string Platform, bool IsGuest);

/// <summary>The player has tried to sign in on the sign-in screen.</summary>
public readonly record struct LoginFinishedEvent(string AuthMethod, bool Success);

/// <summary>A sign-in with e-mail and password didn't reach the server.</summary>
public readonly record struct EmailLoginFailEvent;

/// <summary>How far the making of a new guest has come, from 0 to 1.</summary>
public readonly record struct BootLoginProgressEvent(float Value);

/// <summary>A sign-in begins.</summary>
public readonly record struct LoginAttemptAnalyticEvent(string AuthMethod);

/// <summary>A sign-in in which no password was typed has ended.</summary>
/// <param name="Platform">One of <see cref="Connections"/>.</param>
public readonly record struct AuthAttemptAnalyticEvent(bool Success, string Platform);

/// <summary>How the sign-in of an account has ended, also an automatic one. Guests aren't counted.</summary>
public readonly record struct LoginResultAnalyticEvent(bool IsSuccess, string AuthMethod, bool IsFtue);
