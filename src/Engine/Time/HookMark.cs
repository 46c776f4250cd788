namespace Velmora.Engine;

/// <summary>
/// Marks the asynchronous flow of a game state's own step. A change of state that is asked for inside such a flow must not wait
/// for the step, which itself waits for the change. The mark passes through every await; it is off as soon as the step has ended.
/// </summary>
public sealed class HookMark : IDisposable
{
    static readonly AsyncLocal<HookMark?> Flow = new();

    bool _isOver;

    /// <summary>The mark of the step that the caller runs in.</summary>
    public static HookMark? Current => Flow.Value is { _isOver: false } mark ? mark : null;

    public static HookMark Begin() => Flow.Value = new HookMark();

    /// <summary>Work that begins here belongs to nobody's step.</summary>
    public static void Leave() => Flow.Value = null;

    public void Dispose() => _isOver = true;
}
