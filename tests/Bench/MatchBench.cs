using System.Globalization;

namespace Velmora.Tests;

/// <summary>How long a match takes on the game's clock: for one who watches every moment, and for one who presses ten times a second.</summary>
static class MatchBench
{
    const int Matches = 4;

    public static Task Run() => Headless.Play(async () =>
    {
        await Measure(isHurried: false);
        await Measure(isHurried: true);
    });

    static async Task Measure(bool isHurried)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        // without reserves no injury waits for a choice
        await player.Change(stored => stored.Cards.RemoveAll(card => !player.Get<PlayerManager>().IsFootballerInSquad(card.Id)));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        List<double> toResult = [], toSquad = [];
        for (var match = 0; match < Matches; match++)
        {
            await player.StartMatch();
            var start = player.Now;
            await GoOn(EGameState.PostMatch);
            toResult.Add((player.Now - start).TotalSeconds);
            await GoOn(EGameState.Squad);
            toSquad.Add((player.Now - start).TotalSeconds);
        }
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"match, {(isHurried ? "hurried" : "watched")}: {toResult.Average():0} s to the result ({toResult.Min():0} to {toResult.Max():0}), {toSquad.Average():0} s back to the squad"));

        Task GoOn(EGameState state) => isHurried ? player.HurryTo(state) : Watch(player, state);
    }

    /// <summary>Presses only what asks for it, after a second.</summary>
    static async Task Watch(Journey player, EGameState until)
    {
        string[] buttons = ["Next", "BackToMatch", "Continue"];
        for (var seconds = 0; player.State != until; seconds++)
        {
            if (seconds == 600) player.Fail($"The match never came to {until}.");
            await player.Pass(1);
            if (player.State == EGameState.MatchInteractions) player.Key(Avalonia.Input.Key.Enter);
            else if (buttons.FirstOrDefault(player.CanPress) is { } button) await player.Press(button);
        }
    }
}
