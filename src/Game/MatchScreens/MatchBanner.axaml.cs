using Avalonia;
using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>A golden band across the stage that calls something out.</summary>
public partial class MatchBanner : Panel
{
    public static readonly StyledProperty<string?> TextProperty = TextBlock.TextProperty.AddOwner<MatchBanner>();

    public MatchBanner()
    {
        InitializeComponent();
        Words[!TextProperty] = this[!TextProperty];
    }

    public string? Text
    {
        get => GetValue(TextProperty);
        set => SetValue(TextProperty, value);
    }

    /// <param name="place">-1 is beyond the left edge, 0 on the stage, 1 beyond the right edge.</param>
    public void Slide(double place) => this.Pose(1600 * place, angle: -4);
}
