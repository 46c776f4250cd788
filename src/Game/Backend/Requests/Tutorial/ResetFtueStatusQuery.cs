namespace Velmora.Game.Backend;

/// <summary>For developers: the tutorial counts as not played. The status that it answers is the tutorial's.</summary>
public sealed class ResetFtueStatusQuery() : BackendMutation<DebugStatus>("debug.resetFtueStatus", "mutation Debug { debug { resetFtueStatus { status } } }");

public sealed record DebugStatus(bool Status);
