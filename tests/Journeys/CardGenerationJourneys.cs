/*
 * Drives the card generation screen, which makes a batch of cards from chosen settings and raises
 * a copy of one level by level. Open signs the player in and brings the screen up through its
 * cheat; after that the tests press buttons by name and read the result from the GymCardSelection
 * places that hold card data. Two theories call the upgrade handlers directly, without a Journey,
 * for the sound of an edition and for the skills a level gives.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Tests;

public class CardGenerationJourneys
{
    [AvaloniaFact]
    public async Task Batches_follow_the_settings()
    {
        await using var player = Journey.Start();
        await Open(player);

        // Twelve presses are more than the batch can take: the count awaited below is nine.
        await player.Press("MoreCards", times: 12);
        await player.Press("LowerLevel", times: 3);
        await player.See("*");
        await Choose(player, "Rarity", "Limited");
        await Choose(player, "CardType", "Random");
        await player.Press("CardTemplate");
        player.Picture("options");
        await player.Press("Random");
        await player.Press("Generate");
        await player.Until(() => Cards(player).Count == 9, "see nine cards");
        await player.Pass(0.5);
        player.Picture("nine", large: true);

        var cards = Cards(player);
        Assert.Single(cards.Select(place => (place.Card!.GetType(), place.CardData!.Template)).Distinct());
        Assert.All(cards.Select(place => place.CardData!), card =>
        {
            Assert.Equal("LIMITED", card.Rarity);
            Assert.InRange(card.Level, 1, 5);
            // A card has one active skill for each level above the first: level 4 gives Range(2,
            // 3), which is 2, 3, 4, and level 1 gives an empty range.
            Assert.Equal(Enumerable.Range(2, card.Level - 1), ActiveLevels(card));
        });

        await player.Press("Generate random");
        Assert.Single(Cards(player).Select(place => place.Card!.GetType()).Distinct());
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Card Generation");
        await player.Press("Shop");
        await player.Reach(EGameState.Shop);
    }

    [AvaloniaFact]
    public async Task A_copy_rises_to_the_last_level_and_the_players_card_stays_as_it_is()
    {
        await using var player = Journey.Start();
        await Open(player);
        // The cards are kept as JSON text, because a list of the same objects would change along
        // with them and the comparison at the end could not fail.
        var owned = Owned();
        await Choose(player, "CardTemplate", "evergreen");
        await player.Press("Generate");
        var place = await player.Find<GymCardSelection>(one => one.CardData != null);

        player.Key(Key.Right);
        await player.Pass(0.1);
        Assert.True(((Rotate3DTransform)place.RenderTransform!).AngleY > 0);
        await player.Pass(5);

        await player.Touch(place);
        await player.Press("Upgrade");
        await player.Until(() => place.Card!.CardData!.Level == 2 && player.CanPress("Max upgrade"), "see the second level");
        Assert.Equal([2], ActiveLevels(place.CardData!));
        Assert.Equal("BOXINGDAY", player.Get<SoundPlayer>().GetState(AudioIds.SWITCHES.AUDIOSWITCH_CARDUPGRADE));

        await player.Press("Max upgrade");
        // The last level waits for a choice of skill; Right takes the second one, which is why
        // SkillAvailables[1] is expected below.
        await player.Press("Right");
        await player.Press("Confirm");
        await player.See("LV 5");
        await player.Pass(0.3);
        player.Picture("rising");
        await player.See("Card Generation");
        player.Picture("last");

        var last = place.CardData!.SkillStats.Skills![4];
        Assert.Equal([2, 3, 4, 5], ActiveLevels(place.CardData));
        Assert.Same(last.SkillAvailables[1], last.ChosenSkill);
        Assert.False(player.CanPress("Upgrade") || player.CanPress("Generate"));
        Assert.Equal(owned, Owned());
        // Touching the chosen place again lets go of it, which makes a new batch possible.
        await player.Touch(place);
        Assert.True(player.CanPress("Generate"));

        string Owned() => BackendJson.Write(player.Get<PlayerManager>().UserFootballers.Select(footballer => footballer.CardData));
    }

    [AvaloniaFact]
    public async Task Without_own_cards_the_samples_stand_in_and_rise_without_skills()
    {
        await using var player = Journey.Start();
        await Open(player);
        await player.Change(club => club.Cards.Clear());
        await player.Change(club => club.Squads.ForEach(squad => squad.Roster.Clear()));

        // The cards are asked for at this press, so emptying the club after the screen has opened
        // is early enough.
        await player.Press("Generate");
        var place = await player.Find<GymCardSelection>(one => one.CardData != null);
        Assert.Contains(place.CardData!.CardName, DebugCardMocks.GetCards().Select(card => card.CardName));
        await player.Touch(place);
        await player.Press("Max upgrade");
        await player.See("LV 5");
        await player.See("Card Generation");
    }

    [AvaloniaFact]
    public async Task A_card_that_cannot_be_shown_is_reported_and_leaves_its_place_empty()
    {
        await using var player = Journey.Start();
        await Open(player);
        player.ExpectError(nameof(NullReferenceException));
        // The card comes without its player, which leads to the NullReferenceException announced
        // above.
        player.Line.Answer("userFootballers", new { data = new { footballers = new { userFootballers = new[] { new { cardData = new { player = (object?)null } } } } } });

        await player.Press("Generate");

        await player.See(Terms.Get("MarketMenu/GeneralError"));
        Assert.Empty(Cards(player));
        Assert.True(player.CanPress("Generate"));
    }

    [AvaloniaFact]
    public async Task The_screen_goes_with_home_also_while_a_card_rises()
    {
        await using var player = Journey.Start();
        await Open(player);
        await player.Press("Generate");
        await player.Touch(await player.Find<GymCardSelection>(one => one.CardData != null));
        await player.Press("Upgrade");

        await player.While(player.Go(EGameState.Shop));
        // Five seconds leave the interrupted upgrade time to go on, so that anything it still did
        // to the screen would show here.
        await player.Pass(5);

        Assert.Empty(player.Seen<CardGenerationView>());
        await player.Press("Home");
        await player.SeeHome();
    }

    /// <summary>
    /// The first and third rows share the template and differ in sound, so the edition decides
    /// there; an unknown edition with an unknown template falls back to REGULAR.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Halloween Ball", "season", "HALLOWEEN")]
    [InlineData("Rising Stars", "rising", "WINTERWARRIORS")]
    [InlineData("Season 1", "season", "REGULAR")]
    [InlineData("Unknown", "unknown", "REGULAR")]
    public void An_upgrade_sounds_like_its_edition(string edition, string template, string sound) =>
        Assert.Equal(sound, CardUpgradeHandler.SoundOf(new() { Edition = edition, Template = template }));

    /// <summary>
    /// Level 0 counts as level 1 and rises to 2. A single step activates the skill of the level
    /// reached, while the way to the last level also covers the level it starts from: 2 to 5 gives
    /// 2, 3 and 4. Skill 5 stays open, since it is left to a choice.
    /// </summary>
    [Theory]
    [InlineData(0, false, 2, new[] { 2 })]
    [InlineData(3, false, 4, new[] { 4 })]
    [InlineData(4, false, 5, new int[0])]
    [InlineData(2, true, 5, new[] { 2, 3, 4 })]
    public void An_upgrade_gives_every_skill_but_the_last(int level, bool toLastLevel, int reached, int[] active)
    {
        var card = new CardData { SkillStats = new() { Tier = level, Skills = [.. Enumerable.Range(1, 5).Select(one => new SkillOption { Level = one, SkillAvailables = [new()] })] } };

        Assert.Equal(reached, GymCardUpgradeHandler.UpgradeCard(card, toLastLevel).Level);
        Assert.Equal(active, ActiveLevels(card));
    }

    static async Task Open(Journey player)
    {
        await player.SignIn();
        await player.While(new CardGenerationCheat(player.Get<IViewService>()).Show());
    }

    static async Task Choose(Journey player, string setting, string option)
    {
        await player.Press(setting);
        await player.Press(option);
    }

    /// <summary>
    /// Places without card data are empty and don't count.
    /// </summary>
    static List<GymCardSelection> Cards(Journey player) => [.. player.Seen<GymCardSelection>().Where(place => place.CardData != null)];

    static IEnumerable<int> ActiveLevels(CardData card) => card.SkillStats.Skills!.Where(option => option is { Active: true, ChosenSkill: not null }).Select(option => option.Level);
}
