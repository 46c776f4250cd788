using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>A small bar with its count, for tiles.</summary>
public partial class GenericProgressBarPanel : UserControl
{
    public GenericProgressBarPanel() => InitializeComponent();

    public IBrush? Fill { get => Bar.Foreground; set => Bar.Foreground = value; }

    /// <param name="showUnmodifiedValue">The count begins at 0 and not at the minimum.</param>
    public void Init(int min, int max, int currentValue, bool showUnmodifiedValue)
    {
        Bar.Value = (currentValue - min) / (double)(max == min ? 1 : max - min);
        Count.Text = $"{(showUnmodifiedValue ? currentValue : currentValue - min)}/{max}";
    }
}
