using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

// The road of a division match.
public sealed partial class Journey
{
    public EGameState State => Get<IGameStateService>().CurrentStateRp.CurrentValue;

    /// <summary>The player's latest match, as the server has it.</summary>
    public Velmora.Server.Matches.Match StoredMatch => Server!.LastMatchOf(PlayerId)!;

    /// <summary>Just this happens in the halves of every match from now on.</summary>
    public void Arrange(Cue[] firstHalf, Cue[] secondHalf) => (Server!.Switches.Match.FirstHalf, Server.Switches.Match.SecondHalf) = (firstHalf, secondHalf);

    /// <summary>Presses Play on the squad screen.</summary>
    public async Task StartMatch()
    {
        if (State != EGameState.Squad) await While(Go(EGameState.Squad));
        await Press("Play");
        await Reach(EGameState.PreMatch);
    }

    public Task Reach(EGameState state) => Until(() => State == state, $"reach {state}", seconds: 300);

    public Task HurryTo(EGameState state) => HurryUntil(() => State == state, $"hurry to {state}");

    /// <summary>Hurries through the rest of the match, its result, XP and rewards, back to the squad.</summary>
    public async Task FinishMatch()
    {
        await HurryTo(EGameState.PostMatch);
        await HurryTo(EGameState.Squad);
    }

    /// <summary>Goes through a match as fast as the keys allow.</summary>
    public async Task HurryUntil(Func<bool> condition, string aim)
    {
        var frame = 0;
        await Until(() =>
        {
            if (condition()) return true;
            if (++frame % 6 == 0) Key(State is EGameState.HalfTime or EGameState.PostMatch or EGameState.MainMenu ? Avalonia.Input.Key.Enter : Avalonia.Input.Key.Space);
            return false;
        }, aim, seconds: 300);
    }
}
