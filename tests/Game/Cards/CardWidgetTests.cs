/*
 * Checks what a card control puts on the screen for given data, at different widths, and that a
 * pooled card starts afresh. Most tests fill a card with SetData and compare the visible texts
 * that Read collects from a shown window; the pool test compares rendered pictures instead. The
 * class is itself the instantiator that the pool asks for new cards. Two tests run over the game's
 * content files, so a new edition or skill there needs its look as well.
 */
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Media.Imaging;
using Avalonia.VisualTree;
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public class CardWidgetTests : ISceneObjectInstantiator
{
    readonly DateTimeUtil _time = new(new Frames(TimeProvider.System), null!);

    Control ISceneObjectInstantiator.Instantiate(Template template)
    {
        var card = (Card2DComponent)template.Create();
        // Cards made for the pool get their services here; the tests that call the constructor
        // themselves do without them.
        card.InjectWith(_time, new Frames(TimeProvider.System), new CollectionService(null!, null!, null!, null!, new Bus()));
        return card;
    }

    [AvaloniaTheory]
    [InlineData(480, true)]
    [InlineData(240, false)]
    public void A_large_card_shows_its_stats_and_a_small_one_what_can_be_read(double width, bool showsStats)
    {
        var card = new Card2DComponent { Width = width };
        card.SetData(new CardData { OverallRating = 84, Stats = new() { Attack = 71 }, Player = new() { FirstName = "Zico", LastName = "" } });

        var texts = Read(card);

        Assert.Equal(showsStats, texts.Contains("71"));
        Assert.Contains("84", texts);
        Assert.Contains("Zico", texts);
    }

    /// <summary>
    /// An attack of 80 already contains the boost of 3: with boosts shown it is split into 77 +3,
    /// without them it stays 80.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(true, "84 77 +3 60")]
    [InlineData(false, "84 80 60")]
    public void What_skills_add_stands_beside_the_stat(bool showBoostedStat, string numbers)
    {
        var card = new Card2DComponent { Width = 480 };
        card.SetData(new CardData { OverallRating = 84, Stats = new() { Attack = 80, Defense = 60 }, BoostStats = new() { Attack = 3 } }, showBoostedStat: showBoostedStat);

        // Stats that the test leaves unset show as 0 and are dropped together with texts without
        // digits, so the string holds just the numbers set here, in the order of the visual tree.
        Assert.Equal(numbers, string.Join(' ', Read(card).Where(text => text != "0" && text.Any(char.IsDigit))));
    }

    /// <summary>
    /// The overall of 84 includes the boost of 2. A wide card has room for 82 +2, a narrow one
    /// shows the arrow instead, and a boost of zero or a hidden boost gives neither.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(240, true, 2, "84", true)]
    [InlineData(480, true, 2, "84 82 +2", false)]
    [InlineData(240, false, 2, "84", false)]
    [InlineData(480, false, 2, "84", false)]
    [InlineData(240, true, 0, "84", false)]
    public void A_boosted_overall_has_its_colour_and_an_arrow_or_the_number(double width, bool showBoostedStat, int boost, string numbers, bool hasArrow)
    {
        var card = new Card2DComponent { Width = width };
        card.SetData(new CardData { OverallRating = 84, BoostStats = new() { OverallRating = boost } }, showBoostedStat: showBoostedStat);

        Assert.Equal(numbers, string.Join(' ', Read(card).Where(text => text != "0" && text.Any(char.IsDigit))));
        Assert.Equal(hasArrow, card.FindControl<CardFront>("Front")!.HasBoostArrow);
        // The field position serves as the reference for the ordinary colour. The brushes are
        // compared by reference, so without a boost both texts must share the same brush object.
        Assert.Equal(showBoostedStat && boost > 0, card.FindControl<TextBlock>("RatingOvr")!.Foreground != card.FindControl<TextBlock>("FieldPosition")!.Foreground);
    }

    [AvaloniaFact]
    public void Every_edition_of_the_game_has_its_look_in_any_spelling_and_an_unknown_one_the_ordinary()
    {
        var editions = JObject.Parse(File.ReadAllText(Path.Combine(DataFolder.Content, "world", "editions.json"))).Properties().Select(edition => edition.Name);

        // The names are looked up in upper case to show that spelling doesn't matter. "season" is
        // the ordinary edition and the one that must have no effect.
        Assert.All(editions, name => Assert.Equal(name != "season", EditionLook.TryFindEdition(name.ToUpperInvariant())!.Effect != null));
        Assert.Same(EditionLook.TryFindEdition("season"), EditionLook.Of(new CardData { Template = "winter" }));
    }

    [AvaloniaFact]
    public void A_card_from_the_pool_carries_nothing_of_its_last_use()
    {
        var pool = new SceneObjectPool(this, Template.Of<Card2DComponent>());
        var used = (Card2DComponent)pool.Get();
        // The injury spans the present moment of the real clock, because the card's time comes
        // from the system and not from a fixed date.
        Show(used, "LEGENDARY", new() { EventTime = DateTime.UtcNow.AddHours(-1), Expiration = DateTime.UtcNow.AddHours(1) });
        used.ShowOrHideInjuryOutline();
        used.ActivatePlayerOfTheMatch();
        used.ShowLeagueTierIcon("IT", ["IT", "FR"]);
        used.SetReveal(true);
        used.SetHighlight(true);
        used.MarkSentOff();
        used.OnSwapReady();
        used.ActionState = ECardActionState.Subbing;
        var before = Photograph(used);
        used.ReleaseToPool();

        // The first Get must hand back the released card; the second finds the pool empty and has
        // a new one made, which is the standard to compare with.
        Assert.Same(used, pool.Get());
        var fresh = (Card2DComponent)pool.Get();
        Show(used, "COMMON");
        Show(fresh, "COMMON");

        Assert.Equal(Photograph(fresh), Photograph(used));
        // Guards the comparison above: if the pictures came out alike whatever the card shows,
        // equality would prove nothing.
        Assert.NotEqual(before, Photograph(used));
    }

    [AvaloniaFact]
    public void Every_skill_of_the_game_has_its_mark()
    {
        var skills = JObject.Parse(File.ReadAllText(Path.Combine(DataFolder.Content, "world", "skills.json")))["skills"]!;

        Assert.All(skills, skill => Assert.NotNull(CardLook.Find<SkillLook>((string)skill["id"]!)));
    }

    static void Show(Card2DComponent card, string rarity, Injury? injury = null) => card.SetData(new UserFootballer
    {
        Stamina = 100,
        StaminaUiColor = "Green",
        Statuses = new() { Injury = injury },
        CardData = new() { Rarity = rarity, OverallRating = 80, Player = new() { LastName = "Valdoro" } },
    });

    /// <summary>
    /// The card has to be in a shown window before its visual tree exists and visibility means
    /// anything. Hidden texts are left out, and a text block without text counts as "".
    /// </summary>
    static List<string> Read(Card2DComponent card)
    {
        new Window { Content = card }.Show();
        return [.. card.GetVisualDescendants().OfType<TextBlock>().Where(text => text.IsEffectivelyVisible).Select(text => text.Text ?? "")];
    }

    static byte[] Photograph(Card2DComponent card)
    {
        var window = new Window { Width = 300, Height = 400, Content = card };
        window.Show();
        using var picture = new MemoryStream();
        window.CaptureRenderedFrame()!.Save(picture, new PngBitmapEncoderOptions());
        // A control can have one parent at a time, so the card is taken out here; otherwise the
        // same card couldn't be photographed again in a new window.
        window.Content = null;
        window.Close();
        return picture.ToArray();
    }
}
