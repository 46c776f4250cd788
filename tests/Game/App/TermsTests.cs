/*
 * Checks that texts bound to a term follow a change of language, that parameters and counted words
 * are filled in properly, and that such a binding does not keep its control in memory. The
 * language is one static state behind Terms, so the class runs in AloneCollection, and Dispose
 * sets English again for whatever runs next.
 */
using System.Runtime.CompilerServices;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

/// <summary>For tests that change what all others read: nothing runs beside them.</summary>
[CollectionDefinition(DisableParallelization = true)]
public sealed class AloneCollection;

[Collection(typeof(AloneCollection))]
public sealed class TermsTests : IDisposable
{
    public void Dispose() => Terms.Begin("en");

    [AvaloniaFact]
    public async Task Live_texts_follow_the_language_and_plain_ones_stay()
    {
        var page = new TermsPage();
        var missing = new TextBlock();
        missing.SetTerm("Boosters/NotEnough_Desc", ("PARAM_VALUE", 2));
        // The second call must replace the first with its parameter; otherwise the label would go
        // on showing 2.
        missing.SetTerm("Boosters/NotEnough_Desc", ("PARAM_VALUE", 3));
        // A text set directly ends the live one, so the change to German must leave this name
        // alone.
        page.Renamed.Text = "FC Northgate";
        Assert.Equal("Close, Close, FC Northgate, Still missing: 3", Shown());

        await Terms.ChangeLanguageAsync("de");

        Assert.Equal("Schließen, Schließen, FC Northgate, Es fehlen noch: 3", Shown());

        string Shown() => string.Join(", ", page.Label.Text, page.Button.Content, page.Renamed.Text, missing.Text);
    }

    [AvaloniaTheory]
    [InlineData("de", "720 Münzen")]
    [InlineData("fr", "720 pièces")]
    [InlineData("ru", "Монеты × 720")]
    public async Task An_amount_stands_with_its_name_as_the_language_has_it(string language, string label)
    {
        // The order of name and amount belongs to the language: Russian puts the name first.
        await Terms.ChangeLanguageAsync(language);
        Assert.Equal(label, Velmora.Game.Rewards.RewardPreview.LabelOf(Terms.Get("Enums/REWARDS_COINS"), 720));
    }

    [Theory]
    [InlineData(1, "Next reward at 1 pt")]
    [InlineData(2, "Next reward at 2 pts")]
    public void A_word_fits_the_number_before_it(int points, string text) => Assert.Equal(text, Terms.Get("HomeMenu/NextReward", ("0", points)));

    /// <summary>
    /// The value put in for 0 looks like parameter 1 but must not be filled in again, which
    /// replacing one parameter after the other would do.
    /// </summary>
    [Fact]
    public void A_value_with_braces_stays_as_it_is() =>
        Assert.Equal("Fresh legs ×{1}, physio ×2", Terms.Get("Boosters/Descriptions/Bundle", ("0", "{1}"), ("1", 2)));

    [AvaloniaFact]
    public void A_live_text_does_not_keep_its_control()
    {
        var forgotten = MakeAndForget();
        // The first collection may leave objects waiting for their finalizers; the second takes
        // what these have released.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();

        Assert.False(forgotten.IsAlive);
    }

    /// <summary>
    /// Inlined, the control could stay referenced from the calling test's own frame and survive the
    /// collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference MakeAndForget()
    {
        var text = new TextBlock();
        text.SetTerm("Common/Close");
        Assert.Equal("Close", text.Text);
        return new(text);
    }
}
