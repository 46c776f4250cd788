/*
 * Journeys through the training of cards and through the discounts that make an upgrade cheaper.
 * The first walks the screens by their buttons; the other two move the time on with Skip and wait
 * until the client's CardUpgradeService or the price on the open screen has caught up. Where
 * prices are compared across days, the server's Discounts decide what is right, as the discounted
 * cards change with the day and with the eleven.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Velmora.Server.Squads;

namespace Velmora.Tests;

public class TrainingJourneys
{
    [AvaloniaFact]
    public async Task A_guest_trains_his_first_cards_from_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.TrainEleven();
        await player.Pass(1);
        player.Picture("home", large: true);

        await player.Press("Training");
        await player.See("Needs XP");
        await player.Pass(2);
        player.Picture(large: true);
        // what another squad makes cheaper is cheaper here, too
        Assert.All((await player.Find<TrainingView>()).TrainingCards.Where(card => card.UpgradeState == EUpgradedState.Upgradable), card =>
            Assert.Equal(player.Get<CardUpgradeService>().GetCost(card.Footballer.CardData) < card.Footballer.CardData.SkillStats.UpgradeRequirements!.Coin,
                card.FindControl<Border>("DiscountedBadge")!.IsVisible));

        await player.Press("Upgrade");
        await CardInspectorJourneys.WatchUpgrade(player);
        await player.See("Needs XP");
        await player.Pass(0.5);
        player.Picture("after", large: true);

        await player.Press("Card");
        await player.See("Stamina 100%");
        // The card lies over the training, so the first Close uncovers the training and the second
        // one home.
        await player.Press("Close");
        await player.NoLongerSee("Stamina 100%");
        await player.Press("Close");
        await player.NoLongerSee("Needs XP");
        player.Picture("home", large: true);

        // another screen takes the place of both
        await player.Press("Training");
        await player.Press("Card");
        await player.See("Stamina 100%");
        await player.While(player.Go(EGameState.Settings));
        await player.See("Privacy policy");
        Assert.False(player.Sees("Needs XP") || player.Sees("Stamina 100%"));
    }

    /// <summary>
    /// Runs once with the training open and once at home, where Play is seen. Nothing is pressed
    /// after the skip, so the new discounts have to come by themselves.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Needs XP")]
    [InlineData("Play")]
    public async Task The_discounts_of_the_next_day_come_to_who_has_stayed_up(string screen)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.TrainEleven();
        if (screen != "Play") await player.Press("Training");
        await player.See(screen);
        var upgrades = player.Get<CardUpgradeService>();
        var squads = player.Get<PlayerManager>().Squads;
        await player.Until(() => squads.All(squad => upgrades.GetDiscountedSquad(squad.Id) != null), "have today's discounts");

        await player.Skip(TimeSpan.FromHours(13));

        // A missing discount compares as false, just as an expired one does, so the wait ends only
        // when each squad has one that is still running.
        await player.Until(() => squads.All(squad => upgrades.GetDiscountedSquad(squad.Id)?.EndTime > player.Now), "have tomorrow's discounts");
    }

    [AvaloniaFact]
    public async Task A_card_costs_what_its_screen_says_also_when_its_discount_ends_there_or_goes_to_another()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(15);
        await player.TrainEleven();
        var (store, upgrades) = (player.Get<PlayerManager>(), player.Get<CardUpgradeService>());
        await player.While(upgrades.FetchDiscountedCards());
        var card = FindDiscounted();
        var full = card.CardData.SkillStats.UpgradeRequirements!.Coin;
        await player.Show(EViewKey.CardInspector, new CardInspectorViewInfo(card));
        await player.Press("UpgradeOption");
        Assert.True(ReadPrice() < full);

        // Takes the open screen first to a day on which the card has no discount and then to one
        // on which it has. Each round skips at least one day and goes on until the server's price
        // lies below the full one, or no longer does, as wanted.
        foreach (var isDiscounted in (bool[])[false, true])
        {
            do await player.Skip(TimeSpan.FromDays(1));
            while (AskPrice(card) < full != isDiscounted);
            await player.Until(() => ReadPrice() == AskPrice(card), "see the new day's price");
        }

        await player.Until(() => upgrades.GetDiscountedSquad(store.GetPlayerSquad()!.Id) != null, "have the day's discounts");
        var reserve = store.GetFootballerReserve(excludeInjured: true, excludeAnySquad: true)[0];
        // Takes the discounted card out of the eleven for a fit reserve, which moves the server's
        // discounts to other cards. The client's price then has to agree for each card owned, not
        // just for the two swapped.
        await player.While(player.Get<SquadService>().SquadCollectionSwap(FindDiscounted().FootballerId, reserve.FootballerId, slotIndex: -1, refreshSquad: false));
        await player.Until(() => store.UserFootballers.All(one => upgrades.GetCost(one.CardData) == AskPrice(one)), "know the discounts of the new eleven");

        // Works only when the squad's discounts are known, which is why a fetch or a wait comes
        // before each call.
        UserFootballer FindDiscounted() =>
            store.GetFootballerByCardId(upgrades.GetDiscountedSquad(store.GetPlayerSquad()!.Id)!.DiscountedCardUpgrades[0].UserCardId)!;

        // The server's own reckoning for the stored card, by which the client's prices are
        // measured.
        int AskPrice(UserFootballer footballer) =>
            player.Server!.Get<Discounts>().Coins(player.Stored, player.Stored.Cards.Single(one => one.Id == footballer.FootballerId));

        // Takes the last positive whole number among the panel's texts; what doesn't parse counts
        // as 0. Texts such as "Upgrade", "3" and "450" would give 450.
        int ReadPrice() => Journey.TextsIn(player.Seen<UpgradePanel>().Single()).Select(text => int.TryParse(text, out var price) ? price : 0).Last(price => price > 0);
    }
}
