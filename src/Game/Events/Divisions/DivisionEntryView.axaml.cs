/*
 * Builds one division's entry in the ladder from a DivisionData. SetData creates a TierView for
 * each tier, hands it its data, and then sets crest, name and banner; the scene view later calls
 * Show on the tiers through TierViews.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Events;

/// <summary>A division's crest beside its tiers.</summary>
public partial class DivisionEntryView : UserControl
{
    const double LoneCrest = 170, LargeCrest = 260;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public DivisionEntryView() => InitializeComponent();

    /// <summary>The lowest first.</summary>
    public IReadOnlyList<TierView> TierViews { get; private set; } = [];

    /// <summary>
    /// Tiers are appended without clearing earlier ones, so it is meant to be called once on a
    /// fresh view. Returning the view lets the caller create and fill it in one expression.
    /// </summary>
    public DivisionEntryView SetData(DivisionData division)
    {
        TierViews = [.. division.TiersData.Select(_ => _instantiator.Instantiate<TierView>())];
        foreach (var (view, tier) in TierViews.Zip(division.TiersData)) view.Data = tier;
        // TierViews stays lowest first for the logic; only the display is reversed, so that the
        // highest tier stands on top.
        Tiers.Children.AddRange(TierViews.Reverse());
        (Crest.Source, Crest.Height) = (division.DivisionSprite, TierViews.Count > 1 ? LargeCrest : LoneCrest);
        DivisionName.Text = StringToLocalizationKey.LocalizeDivision(division.DivisionName);
        PaintBanner(division.DivisionName);
        return this;
    }

    void PaintBanner(string division)
    {
        var (rim, field) = DivisionCrests.ColorsOf(division);
        Banner.BorderBrush = Fading(Color.Parse(rim), Colors.Transparent);
        Banner.Background = Fading(Color.Parse(field), (Color)Application.Current!.FindResource("NightColor")!);

        static LinearGradientBrush Fading(Color top, Color bottom) => new() { EndPoint = new(0, 1, RelativeUnit.Relative), GradientStops = [new(top, 0.3), new(bottom, 1)] };
    }
}
