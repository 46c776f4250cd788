using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.TalentScout;

/// <summary>A reward on the scout's track, above the points that it takes.</summary>
public partial class ScoutTrackStep : StackPanel
{
    public ScoutTrackStep() => InitializeComponent();

    public void Show(IImage? prize, int target, bool isReached)
    {
        (Prize.Source, Target.Text, Tick.IsVisible) = (prize, $"{target}", isReached);
        Prize.Classes.Set("locked", isReached);
    }
}
