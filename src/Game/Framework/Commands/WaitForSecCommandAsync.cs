namespace Velmora.Game.Framework;

/// <summary>Waits in game time and tells every tenth. It rests a tenth at 0 as well, so it lasts eleven of them.</summary>
public sealed class WaitForSecCommandAsync(float seconds, Frames frames) : BaseCommandAsync
{
    const int Steps = 10;

    public override async Task ExecuteAsync(CancellationToken token)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(seconds);
        var stepMilliseconds = (int)(seconds * 1000) / Steps;
        for (var step = 0; step <= Steps; step++)
        {
            await frames.Delay(stepMilliseconds / 1000.0, token);
            Progress = (float)step / Steps;
        }
    }
}
