using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

public readonly record struct ClubCrestUIData(IImage? LogoTexture, int Level, string? ClubName = null);

/// <summary>A club's crest with its level, in the size that it is given.</summary>
public partial class ClubCrestUI : UserControl
{
    public ClubCrestUI() => InitializeComponent();

    public void Initialize(ClubCrestUIData data)
    {
        Logo.Source = data.LogoTexture;
        Level.Text = data.Level.ToString();
        // every club begins with the first
        Badge.IsVisible = data.Level > 1;
    }
}
