/*
 * Shows a pack's picture, description, edition previews, odds and sample cards. Init derives them
 * from the machine name and the optional preview, and hides the sections that stay empty. Init
 * adds to the edition previews without emptying them, so Clear has to run before the panel is
 * filled again.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Shop;

/// <summary>What is in a pack: its editions, its odds, and some of its cards.</summary>
public partial class DailyLeaguePackPanel : UserControl
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly LeagueService _leagues = null!;

    public DailyLeaguePackPanel() => InitializeComponent();

    /// <param name="pack">Without it the pack is shown alone.</param>
    public void Init(GetPackPreview? pack, string machineName, bool isLeague, bool showCardPreview)
    {
        var isRetro = machineName.EndsWith("_retro", StringComparison.Ordinal);
        var samples = SampleCards.Of(pack);
        IsVisible = true;
        Showcase.Show(machineName, samples);
        // The league's text needs both the flag and a config for the current daily league;
        // otherwise the pack's odds text is used.
        Description.Text = isLeague && _leagues.Config.FindLeagueConfig(_shop.GetCurrentDailyDealsLeagueId()) is { } league
            ? Terms.Get("MarketMenu/LeaguePack_Desc", ("PARAM_VALUE", Terms.Get(league.FullNameLocalizationTerm)))
            : PackTexts.Odds(machineName, "MarketMenu/Pack_Desc");
        Included.Header = Terms.Get(isRetro ? "MarketMenu/Included_Retro" : "MarketMenu/Included");
        if (pack != null) Previews.Children.AddRange(isRetro ? PreviewRetro(pack) : PreviewEditions(pack));
        Included.IsVisible = Previews.IsVisible = Previews.Children.Count > 0;
        Odds.Init(pack?.OverallProbalities ?? []);
        // Without a pack the count is null, and null > 0 is false, so the odds stay hidden.
        Odds.IsVisible = showCardPreview && pack?.OverallProbalities.Count > 0;
        // A retro pack shows its samples only in the showcase.
        Samples.Show(isRetro ? [] : samples);
        SamplesTitle.IsVisible = Samples.Children.Count > 0;
    }

    public void Clear()
    {
        IsVisible = false;
        Showcase.Clear();
        Previews.Children.Clear();
        Samples.Show([]);
    }

    /// <summary>
    /// The total comes first, then each edition without a count: 5 cards from 2 editions give three
    /// previews, the first marked x5.
    /// </summary>
    static IEnumerable<CardPreview> PreviewRetro(GetPackPreview pack) =>
        pack.Editions.Select(edition => new CardPreview().Init(edition)).Prepend(new CardPreview().Init(null, count: pack.TotalCards));

    /// <summary>
    /// Parts without an edition name are left out. An edition with no rating band gets None for
    /// both ends, which hides its rating.
    /// </summary>
    static IEnumerable<CardPreview> PreviewEditions(GetPackPreview pack) =>
        from part in pack.EditionComposition
        where !string.IsNullOrEmpty(part.Edition)
        let ratings = pack.OvrCompositionByEdition.Find(band => band.Edition == part.Edition)?.OvrRange
        select new CardPreview().Init(part.Edition, ratings?.Min ?? CardPreview.None, ratings?.Max ?? CardPreview.None, part.Count);
}
