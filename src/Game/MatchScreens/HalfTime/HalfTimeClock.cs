using Velmora.Game.Matches;

namespace Velmora.Game.MatchScreens;

/// <summary>Counts down what is left of half time. All its screens share the one window.</summary>
sealed class HalfTimeClock(ShortMatchService match, Frames frames)
{
    /// <summary>Below zero when the window was over before the screen came.</summary>
    public int SecondsLeft { get; private set; } = (int)Math.Floor(match.SubstitutionsFinishTime - frames.RealTime);

    /// <summary>Ends with the last tick; even a window that is over has one.</summary>
    public async Task RunOut(Action tick, CancellationToken token)
    {
        var nextTick = frames.GameTime;
        do
        {
            // a tick that came late doesn't put off the next
            await frames.Delay(++nextTick - frames.GameTime, token);
            SecondsLeft--;
            tick();
        }
        while (SecondsLeft >= 1);
    }
}
