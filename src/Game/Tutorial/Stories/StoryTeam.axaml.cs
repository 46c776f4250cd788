using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

/// <summary>An eleven as it stands for the photographer: four in front, three between them, four behind.</summary>
public partial class StoryTeam : UserControl
{
    public StoryTeam() => InitializeComponent();

    public StoryTeam(IEnumerable<Control> eleven) : this()
    {
        foreach (var (place, player) in eleven.Index()) (place < 4 ? Front : place < 7 ? Middle : Back).Children.Add(player);
    }
}
