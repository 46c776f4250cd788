/*
 * Checks how cards look and move by driving the game through a Journey. One test lays four
 * templates out at two sizes on the home screen and plays a celebration for each; the other hovers
 * over a small card in the collection and watches its stats come and go. Both depend on time: the
 * journey lets some of it pass, and what shows or moves is read afterwards.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class CardFaceJourneys
{
    [AvaloniaTheory]
    [InlineData("en", "World Stage")]
    [InlineData("de", "Weltbühne")]
    public async Task Cards_name_their_edition_and_only_special_ones_have_an_effect(string language, string stage)
    {
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        await player.Pass(2);
        CardData[] cards = [Make(0, "season", "COMMON"), Make(1, "rising", "LIMITED"), Make(2, "evergreen", "RARE"), Make(3, "stage", "LEGENDARY")];
        var table = new WrapPanel { ItemSpacing = 60, LineSpacing = 60, Margin = new(60, 240) };
        var particles = new ParticleLayer();
        var home = await player.Find<HomeView>();
        // ToList forces the lazy sequence, so the cards are laid here and in order: 0 to 3 are 560
        // wide, 4 to 7 are 280 wide, which makes shown[5] the small "rising" card and shown[6] the
        // small "evergreen" one.
        var shown = cards.Select(card => Lay(card, 560)).Concat(cards.Select(card => Lay(card, 280))).ToList();
        home.Content = player.Get<ILifetimeScope>().InjectTree(new Panel { Children = { table, particles } });
        shown[5].ActionState = ECardActionState.Subbing;
        shown[6].GreyCard();
        await player.Pass(0.5);
        await player.See(stage);
        player.Picture(large: true);

        foreach (var card in cards)
        {
            particles.Celebrate(player.Get<SoundPlayer>(), card, new(720, 1200), isRevealed: true);
            await player.Pass(0.4);
            Assert.Equal(card.Template != "season", player.Frames.IsMoving);
            player.Picture(card.Template);
            // The next round reads IsMoving as well, so this effect has to end first, or it would
            // count for the following card.
            await player.Until(() => !player.Frames.IsMoving, "see the game rest");
        }

        CardData Make(int place, string template, string rarity)
        {
            var own = player.Get<PlayerManager>().UserFootballers[place].CardData;
            (own.Template, own.Rarity, own.BoostStats) = (template, rarity, new() { OverallRating = 2, Attack = 3 });
            return own;
        }

        Card2DComponent Lay(CardData data, double width)
        {
            var card = new Card2DComponent { Width = width };
            table.Children.Add(player.Get<ILifetimeScope>().InjectTree(card));
            card.SetData(data);
            return card;
        }
    }

    [AvaloniaFact]
    public async Task A_small_card_under_the_pointer_shows_its_stats_in_turns_and_then_rests()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Collection");
        await player.Press("AllCards");
        await player.NoLongerSee("League eleven");
        var card = await player.Find<Card2DComponent>(player.IsOnTop);

        player.Hover(player.Middle(card));
        await player.Until(ShowsStats, "see the stats");
        player.Picture();
        player.Hover(new(720, 20));
        Assert.False(ShowsStats());

        player.Hover(player.Middle(card));
        await player.Pass(12.5);
        // One look could fall into a pause between two turns, so three looks at 12.5, 14 and 15.5
        // seconds have to agree.
        for (var look = 0; look < 3; look++)
        {
            Assert.False(ShowsStats());
            await player.Pass(1.5);
        }

        bool ShowsStats() => Journey.TextsIn(card).Contains("ATT");
    }
}
