/*
 * Walks a signed-in player through the card collection with scrolling, filters, sorting and a
 * visit to one card. Two helpers look at the same list from two sides: Shown reads the whole
 * filtered and sorted list out of the CollectionUI, Seen reads only the cells laid out on the
 * stage. The tests press controls by their labels, let some time pass and then compare the two, or
 * compare Shown with the cards that PlayerManager holds. Both helpers read the state of the
 * moment, so they are called anew after each change.
 */
using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class CardListJourneys
{
    [AvaloniaFact]
    public async Task A_player_finds_a_card_among_hundreds()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Own(400);
        await player.Press("Collection");
        await player.Press("AllCards");
        await player.See("Cards: 400");
        await player.Pass(1);
        player.Picture(large: true);
        player.Wheel(-30);
        await player.Pass(2);
        player.Picture("scrolled");
        // Shown starts at the top of the whole list wherever it is scrolled, while Seen starts at
        // the first cell on the screen. With the highest ratings on top, the first is greater only
        // once the list has moved.
        Assert.True(Shown(player)[0].CardData.OverallRating > Seen(player)[0].CardData.OverallRating, "The list should have scrolled.");

        await player.Press("Filter");
        await player.Press("World Stage");
        await player.Press("ST");
        await player.Press("RW");
        await player.Pass(0.5);
        player.Picture("filter", large: true);
        Assert.All(Shown(player), card => Assert.True(card.CardData is { Edition: "Div Izize Varuv OVA 2025", PrimaryPitchArea: EPitchAreaType.ST or EPitchAreaType.RW }));
        await player.See($"Cards: {Shown(player).Count}");
        await player.Press("Show cards");
        await player.Pass(0.5);
        player.Picture("filtered", large: true);

        await player.Press("Filter");
        // The level comes on top of the edition and the positions chosen before, which are still
        // active, and together they leave nothing to show.
        await player.Press("LV 5");
        player.Key(Key.Escape);
        await player.See("No card fits");
        player.Picture("empty", large: true);
        await player.Press("Show all cards");
        await player.See("Cards: 400");

        await player.Press("Sort");
        await player.Press("Name");
        await player.Pass(0.5);
        player.Picture("sort", large: true);
        await player.Press("Show cards");
        Assert.Equal(Shown(player).Min(card => card.CardData.Player.LastName), Seen(player)[0].CardData.Player.LastName);

        // Kept before the card is opened, so that the way back can be held against the place the
        // list had.
        var first = Seen(player)[0].CardData.Player.LastName;
        player.Key(Key.Down);
        player.Key(Key.Enter);
        await player.Pass(1);
        player.Picture("inspector");
        player.Key(Key.Escape);
        await player.See("All cards");
        await player.Pass(1);
        player.Picture("back");
        Assert.Equal(first, Seen(player)[0].CardData.Player.LastName);
    }

    [AvaloniaFact]
    public async Task A_league_finds_the_cards_that_its_tier_asks_for()
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(2);
        await player.Press("Collection");
        await player.Press("AllCards");
        await player.Press("Filter");
        await player.Press("Rated 62+");
        await player.Pass(0.5);
        player.Picture("filter", large: true);
        // The expected number is counted from the player's own cards, so the tier's one button has
        // to set both the country and the rating. Below, a single press on England brings back the
        // full count, so the rating must go with it.
        Assert.Equal(Shown(player).Count, player.Get<PlayerManager>().UserFootballers.Count(card => card.CardData is { Player.CountryCode: "GB-ENG", OverallRating: >= 62 }));
        await player.Press("Show cards");
        player.Picture();
        await player.Press("England");
        Assert.Equal(player.Get<PlayerManager>().UserFootballers.Count, Shown(player).Count);
    }

    /// <summary>
    /// Single throws unless exactly one CollectionUI is on the stage, so this only works while the
    /// list is open.
    /// </summary>
    static IReadOnlyList<UserFootballer> Shown(Journey player) => player.Stage.GetVisualDescendants().OfType<CollectionUI>().Single().CollectionList;

    /// <summary>The cards on the screen, in the order in which they are read.</summary>
    static List<UserFootballer> Seen(Journey player) =>
    [
        .. player.Stage.GetVisualDescendants().OfType<CardCell>().Where(cell => cell.IsVisible && cell.TranslatePoint(default, player.Stage)!.Value.Y > 0)
            .OrderBy(cell => cell.Bounds.Y).ThenBy(cell => cell.Bounds.X).Select(cell => cell.Card.FootballerData!),
    ];
}
