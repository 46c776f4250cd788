using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.VisualTree;
using Velmora.Game;

namespace Velmora.Tests;

public class CardWidgetTests
{
    static readonly DateTime Now = new(2026, 5, 1);

    [AvaloniaTheory]
    [InlineData(480, true)]
    [InlineData(240, false)]
    public void A_large_card_shows_its_stats_and_a_small_one_what_can_be_read(double width, bool showsStats)
    {
        var card = new Card2DComponent { Width = width };
        card.SetData(new CardData { Rarity = "RARE", OverallRating = 84, Stats = new() { Attack = 71 }, Player = new() { FirstName = "Zico", LastName = "" } });
        new Window { Content = card }.Show();

        Assert.Equal(showsStats, Texts(card).Contains("71"));
        Assert.Contains("84", Texts(card));
        Assert.Contains("Zico", Texts(card));
    }

    static IEnumerable<string?> Texts(Control card) => card.GetVisualDescendants().OfType<TextBlock>().Where(text => text.IsEffectivelyVisible).Select(text => text.Text);
}
