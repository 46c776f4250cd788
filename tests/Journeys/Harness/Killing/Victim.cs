/*
 * Plays a player's lives until the process is killed, so that Audit can hold the disk against what
 * was said. Live comes home, then loops without end: Supply evens out the club, a deed is
 * announced, done and reported, and ComeHome compares the game with the server. What is given or
 * taken by hand is entered in the Ledger in the same change, or its sums would no longer match the
 * club. The order of the spoken lines matters, since Audit counts them as bounds.
 */
using Avalonia.Input;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>Plays in a process of his own until it is killed, and says on its output what he begins and what the game has told him is done.</summary>
sealed class Victim(Journey player, int life)
{
    public const string Mark = "victim: ", Pack = "bronze_five";
    public const string Home = "home", Begins = "begins", Done = "done", Writes = "writes", KickOff = "kick-off";
    public const string Purchase = "purchase", Match = "match", Season = "season", Swap = "swap";

    public static readonly string[] Deeds = [Purchase, Match, Season, Swap];

    /// <summary>
    /// Coins are raised to at least Purse; a club with more than MostCards loses the cards that
    /// aren't in use.
    /// </summary>
    const int Purse = 20_000, MostCards = 60;

    /// <summary>
    /// Flushed at every write, so that a kill can't take words that were already said.
    /// </summary>
    static readonly StreamWriter Output = new(Console.OpenStandardOutput()) { AutoFlush = true };

    int _spares;

    Ledger Ledger => player.Server!.Get<Ledger>();

    public static void Say(string words)
    {
        lock (Output) Output.WriteLine(Mark + words);
    }

    /// <summary>Each life begins with another deed. A life with a negative number only comes home.</summary>
    public async Task Live()
    {
        // Only life 0 enters the opening balance: a second "start" entry would count the same
        // coins and cards twice.
        if (life == 0) await Arrive();
        await ComeHome();
        Say(Home);
        for (var deed = life; life >= 0; deed++)
        {
            await Supply();
            var name = Deeds[deed % Deeds.Length];
            // Said before the deed, as done is said after it: a kill during the second purchase
            // leaves two begun and one done, and Audit accepts one or two in the ledger.
            Say($"{Begins} {name}");
            await (name switch { Purchase => Buy(), Match => PlayMatch(), Season => PlaySeason(), _ => MakeSwap() });
            Say($"{Done} {name}");
            await ComeHome();
        }
    }

    async Task Arrive()
    {
        await player.SignIn();
        await player.Change(club => Ledger.Write(new(Ledger.Given, "start", club.Amount("COINS"), club.Cards.Count)));
    }

    /// <summary>Coins, fresh legs, and three cards for a swap that is open again.</summary>
    async Task Supply()
    {
        // Sorted by rating first, so that DistinctBy keeps the weakest of either lane.
        var lowly = player.Server!.Get<World>().Footballers.Where(footballer => footballer.Lane is "FWD" or "MID").OrderBy(footballer => footballer.Overall).DistinctBy(footballer => footballer.Lane);
        await player.Change(club =>
        {
            var (coins, cards, playing) = (club.Amount("COINS"), club.Cards.Count, club.CardsInUse());
            // A receipt lives in the club's list of swaps, so it must reach the ledger before
            // Clear takes it away.
            foreach (var receipt in Ledger.Receipts(club)) Ledger.Write(receipt);
            club.Swaps.Clear();
            club.Wallet["COINS"] = Math.Max(coins, Purse);
            club.Cards.RemoveAll(card => !playing.Contains(card.Id) && (cards > MostCards || IsSpare(card.Id)));
            club.Cards.AddRange(lowly.Append(lowly.First()).Select(footballer => new OwnedCard { Id = $"spare-{life}-{_spares++}", Footballer = footballer.Id }));
            foreach (var card in club.Cards) (card.Stamina, card.StaminaAt, card.Injury) = (100, player.Now, null);
            // The net change: 18,500 coins raised to 20,000 give 1,500, and three old spares
            // replaced by three new ones give 0 cards.
            Ledger.Write(new(Ledger.Given, "supply", club.Amount("COINS") - coins, club.Cards.Count - cards));
        });
        await player.While(player.Get<PlayerManager>().RefreshAllPlayer());
        await player.While(player.Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.COINS));
    }

    static bool IsSpare(string? card) => card?.StartsWith("spare-") == true;

    async Task Buy()
    {
        var shop = player.Get<ShopService>();
        var paid = Assert.IsType<string>(await player.While(shop.StartPurchaseCardPack(Pack, "COINS")));
        var pack = Assert.IsType<RedeemPack>(await player.While(shop.StartRedeemPack(paid)));
        var showing = player.Get<RewardsService>().ClaimShopRewards(pack.Cards, Pack);
        await player.TakePack();
        await player.While(showing);
    }

    async Task PlayMatch()
    {
        await player.StartMatch();
        // Audit takes the second word as the match's id, and wants that match in the ledger once a
        // later "home" was said.
        Say($"{KickOff} {player.StoredMatch.Id}");
        await player.HurryTo(EGameState.PostMatch);
    }

    async Task PlaySeason()
    {
        var screen = await player.PlaySeason();
        await PressOnUntil(() => screen.CurrentState == QuickMatchView.State.EndOfSeason, "play the season", () =>
        {
            // his first free kick waits until he has chosen a corner
            if (player.Seen<FreeKickInterruptionPopup>().Any()) player.Key(Key.Left);
            player.Key(Key.Enter);
        });
    }

    async Task MakeSwap()
    {
        var swaps = player.Get<SwapsService>();
        await player.While(swaps.FetchActiveSwaps());
        var swap = swaps.ScheduledSwaps.Single(swap => Terms.Get(swap.TitleTerm) == "Front line deal");
        foreach (var card in player.Get<PlayerManager>().UserFootballers.Select(card => card.CardData).Where(card => IsSpare(card.UserCardId)).ToList())
            Assert.True(await player.While(swaps.AddPlayerToSlot(swap, card)));
        var exchange = swaps.CompleteCurrentSwap(swap);
        await player.TakePack();
        await player.While(exchange);
    }

    /// <summary>Takes whatever waits on the way. There the game must show what the server has.</summary>
    async Task ComeHome()
    {
        // Home must still be on top after the pause, as something may open over it just then.
        do
        {
            await PressOnUntil(IsAtHome, "come home", StepBack);
            await player.Pass(1);
        }
        while (!IsAtHome());
        if (player.HasFaults) player.Fail("A fault.");
        if (Books.Differences(player) is [_, ..] differences) player.Fail($"At home {string.Join("; ", differences)}.");
    }

    bool IsAtHome() => player.Seen<HomeView>().Any(home => home.IsOpen && home.ReadyToPlay && player.IsOnTop(home));

    void StepBack()
    {
        var targets = Target.All(player);
        var way = targets.Find(target => target.Control.Tag is EGameState.MainMenu && !player.Seen<HomeView>().Any()) ?? targets.Find(target => target.Control.Classes.Contains("back"));
        // With no way back, nothing to press and no rewards showing, it does nothing and leaves
        // the screen until the next turn.
        if (way != null) player.Click(way.Place);
        else if (targets.Count > 0 || player.Seen<RewardsPopupView>().Any()) player.Key(Key.Enter);
    }

    /// <summary>
    /// The condition is checked first and a press follows at every tenth check, so nothing is
    /// pressed once the aim is reached.
    /// </summary>
    Task PressOnUntil(Func<bool> condition, string aim, Action press)
    {
        var frame = 0;
        return player.Until(() =>
        {
            if (condition()) return true;
            if (++frame % 10 == 0) press();
            return false;
        }, aim, seconds: 300);
    }
}
