using System.Globalization;
using Avalonia;

namespace Velmora.Tests;

/// <summary>A legendary card comes out of its pack, from the tear to the last rocket: what a frame takes on the UI thread.</summary>
static class RevealBench
{
    const int Frames = 60 * 11;

    public static Task Run() => Headless.Play(Watch);

    static async Task Watch()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        _ = player.Get<RewardsService>().ClaimReward(await player.Win("SHOP_REWARDS", "", ("CARD_PACK", "card_pack_legendary")), isShopReward: true);
        await player.Find<PackOpeningSequence>(sequence => sequence.IsPaused);
        player.Click(new Point(720, 1200));
        List<double> work = [];
        while (work.Count < Frames)
        {
            await player.Pass(0);
            work.Add(player.FrameWork.TotalMilliseconds);
        }
        work.Sort();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"reveal: a legendary card in {Frames / 60} s, a frame takes {work.Average():0.0} ms, 99 of 100 stay under {work[work.Count * 99 / 100]:0.0} ms, the longest {work[^1]:0} ms"));
    }
}
