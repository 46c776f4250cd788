using R3;

namespace Velmora.Game.App;

/// <summary>The links that the desktop hands to the program. The latest waits until somebody listens.</summary>
public sealed class IncomingLinks
{
    Action<string>? _listener;
    string? _waiting;

    public void Hand(string link)
    {
        if (_listener == null) _waiting = link;
        else _listener(link);
    }

    public IDisposable Listen(Action<string> listener)
    {
        _listener = listener;
        if (Interlocked.Exchange(ref _waiting, null) is { } link) listener(link);
        return Disposable.Create(() => _listener = null);
    }
}
