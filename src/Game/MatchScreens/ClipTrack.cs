using Avalonia.Controls;

namespace Velmora.Game.MatchScreens;

/// <summary>Plays clips that nobody waits for, one at a time: the next takes the place of the last.</summary>
sealed class ClipTrack
{
    CancellationTokenSource? _playing;

    public void Play(Control owner, Func<CancellationToken, Task> clip)
    {
        Stop();
        var token = (_playing = CancellationTokenSource.CreateLinkedTokenSource(owner.LifetimeToken())).Token;
        Detached.Run(() => clip(token));
    }

    public void Stop()
    {
        _playing?.Cancel();
        _playing?.Dispose();
        _playing = null;
    }
}
