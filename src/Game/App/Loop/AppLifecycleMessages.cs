namespace Velmora.Game.App;

/// <summary>The window was minimised, or came back.</summary>
public sealed record ApplicationPause(bool IsPaused);

public sealed record ApplicationFocus(bool IsFocused);

public sealed record ApplicationQuit;
