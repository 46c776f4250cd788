/*
 * Plays simulated careers and trades on the world content beside the test binaries and checks the
 * economy's promises. The checks return what is broken, so an empty result passes.
 */
using Velmora.Server.Content;
using Velmora.WorldTool;

namespace Velmora.Tests;

/// <summary>The promises of economy.md, for one player of each kind. `WorldTool measure` asks it of many.</summary>
public class MonthTests
{
    static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "world");

    [Fact]
    public async Task The_first_day_is_generous_and_every_week_has_a_next_goal() => Assert.Empty(Promises.ToThePlayer(await Career.Play(new(Folder), seed: 1)));

    [Fact]
    public async Task Who_loses_every_match_is_not_stuck()
    {
        var days = await Career.Play(new(Folder), seed: 1, loses: true);

        // Without this a career that won after all could pass the loser's promises and prove
        // nothing.
        Assert.Equal(0, days.Sum(day => day.Wins));
        Assert.Empty(Promises.ToTheLoser(new(Folder), days));
    }

    [Fact]
    public async Task No_trade_gains_without_end() => Assert.Empty(Promises.OfTrades(await Trader.Run(new(Folder))));

    [Fact]
    public async Task The_trader_finds_money_machines()
    {
        var world = new World(Folder);
        // Two prices are bent on this test's own World: a COMMON sells for 200 and the scout asks
        // 100 coins for a LIMITED. gold_five must stay unlisted, so the trader cannot pass by
        // reporting everything.
        world.Shop.Sell["COMMON"] = 200;
        world.Economy.Scout.Coins["LIMITED"] = 100;

        var machines = (await Trader.Run(world)).Where(trade => trade.GainsWithoutEnd).Select(trade => (trade.Kind, trade.Name)).ToList();

        Assert.Contains(("Packs and offers", "bronze_five"), machines);
        Assert.Contains(("The scout's cards", "LIMITED for COINS"), machines);
        Assert.Contains(("Gifts to an accomplice", "COMMON for COINS"), machines);
        Assert.DoesNotContain(("Packs and offers", "gold_five"), machines);
    }
}
