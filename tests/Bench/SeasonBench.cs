using System.Globalization;

namespace Velmora.Tests;

/// <summary>How long a season takes on the game's clock, from Play to its summary: watched at each speed, and pressed through ten times a second.</summary>
static class SeasonBench
{
    const int Seasons = 3;

    public static Task Run() => Headless.Play(async () =>
    {
        foreach (var way in (string[])["watched", "at double speed", "hurried"])
        {
            List<double> seconds = [];
            for (var seed = 0; seed < Seasons; seed++) seconds.Add(await Measure(way, seed));
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"season, {way}: {seconds.Average():0} s ({seconds.Min():0} to {seconds.Max():0})"));
        }
    });

    static async Task<double> Measure(string way, int seed)
    {
        await using var player = Journey.Start(motion: true, seed: seed);
        await player.SignIn();
        player.Server!.Switches.Match.SparesCards = true;
        // only the first free kick waits for the player without end
        await player.While(player.Get<ClientGameStateService>().UpdateClientGameState(state => state.FreeKickPlayedAtLeastOnce = true));
        var start = player.Now;
        var screen = await player.PlaySeason();
        if (way == "at double speed") await player.Press("Speed");
        if (way == "hurried") await player.HurrySeasonUntil(() => IsOver(), "hurry through the season");
        while (!IsOver())
        {
            await player.Until(() => IsOver() || player.Get<IViewService>().TryGetView(EViewKey.RewardsView, out var pack) && pack.IsOpen, "watch the season", seconds: 600);
            player.Key(Avalonia.Input.Key.Enter);
            await player.Pass(1);
        }
        return (player.Now - start).TotalSeconds;

        bool IsOver() => screen.CurrentState == QuickMatchView.State.EndOfSeason;
    }
}
