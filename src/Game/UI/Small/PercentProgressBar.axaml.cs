using Avalonia.Controls;

namespace Velmora.Game.UI;

/// <summary>A bar of a fixed width that is filled in whole percent.</summary>
public partial class PercentProgressBar : UserControl
{
    public PercentProgressBar() => InitializeComponent();

    public int MaxFillWidth { get => (int)Track.Width; set => Track.Width = value; }

    public void SetProgress(int percentValue) => FillBar.Width = Math.Max(0, percentValue * MaxFillWidth / 100);
}
