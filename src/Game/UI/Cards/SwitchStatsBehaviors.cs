namespace Velmora.Game.UI;

/// <summary>Lets a small card show its name and its stats in turns, for a few rounds.</summary>
sealed class SwitchStatsBehaviors(Frames frames, Action<bool> showExtended) : IDisposable
{
    const double TimeBeforeChanging = 2;
    const int Turns = 6;

    readonly CancellationTokenSource _stop = new();

    public async Task Play()
    {
        var token = _stop.Token;
        for (var turn = 1; turn <= Turns; turn++)
        {
            await frames.Delay(TimeBeforeChanging, token);
            showExtended(turn % 2 == 1);
        }
    }

    public void Dispose()
    {
        _stop.Cancel();
        _stop.Dispose();
        showExtended(false);
    }
}
