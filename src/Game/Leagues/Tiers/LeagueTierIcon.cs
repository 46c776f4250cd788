using System.Globalization;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Documents;
using Avalonia.Media;
using Material.Icons;
using Velmora.Art;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>The crest of a league or of one of its tiers. It is square, and as large as its width or height allows.</summary>
public sealed class LeagueTierIcon : Control
{
    public const int NoTier = -1;

    const double UsualSize = 160;

    public int TierNumber { get; private set; } = NoTier;
    public string? CountryCode { get; private set; }
    public bool ShowsKey { get; private set; }

    public static LeagueTierIcon Of(int tierNumber, string countryCode) => new() { TierNumber = tierNumber, CountryCode = countryCode };

    /// <param name="countryCode">One that has no flag leaves the crest's field empty.</param>
    /// <param name="showKey">The crest stands for the key to this tier.</param>
    public Task InitAsync(int tierNumber, string? countryCode, bool showKey = false)
    {
        (TierNumber, CountryCode, ShowsKey) = (tierNumber, countryCode ?? "", showKey);
        InvalidateVisual();
        return Task.CompletedTask;
    }

    public override void Render(DrawingContext context)
    {
        var size = Math.Min(Bounds.Width, Bounds.Height);
        // a frame can come between being shown and being laid out
        if (CountryCode == null || size == 0) return;
        var area = new Rect(Bounds.Size).CenterRect(new(0, 0, size, size));
        var crest = Pictures.TierCrest(CountryCode, TierNumber, size switch { <= 128 => 128, <= 300 => 256, _ => 720 });
        context.DrawImage(crest, area);
        if (TierNumber > 0) DrawNumber(context, area.TopLeft + new Point(TierCrests.Plate.X, TierCrests.Plate.Y) * size, size);
        if (ShowsKey) DrawKey(context, area.TopLeft + new Point(0.8, 0.2) * size, size);
    }

    protected override Size MeasureOverride(Size availableSize)
    {
        var room = Math.Min(availableSize.Width, availableSize.Height);
        var size = double.IsFinite(room) ? room : UsualSize;
        return new(size, size);
    }

    void DrawNumber(DrawingContext context, Point middle, double size)
    {
        var face = new Typeface(TextElement.GetFontFamily(this), FontStyle.Normal, FontWeight.Bold);
        var number = new FormattedText($"{TierNumber}", CultureInfo.InvariantCulture, FlowDirection.LeftToRight, face, size * 0.3, Ink("Chalk"));
        context.DrawText(number, middle - new Point(number.Width, number.Height) / 2);
    }

    void DrawKey(DrawingContext context, Point middle, double size)
    {
        context.DrawEllipse(Ink("Flood"), new Pen(Ink("OnFlood"), size * 0.02), middle, size * 0.19, size * 0.19);
        context.DrawIcon(new IconExtension(MaterialIconKind.KeyVariant).ProvideValue(), Ink("OnFlood"), middle, size * 0.22);
    }

    static IBrush Ink(string token) => (IBrush)Application.Current!.FindResource(token)!;
}
