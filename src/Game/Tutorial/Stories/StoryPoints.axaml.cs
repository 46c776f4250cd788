/*
 * Lists a win, a draw and a defeat as fixed rows for the view to bind to. The player's crest may
 * be null, the rivals' may not, and the rows narrow from 1240 to 800 with the points.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;

namespace Velmora.Game.Tutorial;

public sealed record StoryResult(IImage? Own, IImage Rival, string Score, string Points, double Width, bool IsWon = false);

/// <summary>Three final scores of the player's club, and the points that each brings.</summary>
public partial class StoryPoints : UserControl
{
    public StoryPoints() => InitializeComponent();

    public StoryPoints(IImage? crest) : this() => Results.ItemsSource = new StoryResult[]
    {
        new(crest, Pictures.Crest("club-1010", ""), "2:0", "+3", 1240, IsWon: true),
        new(crest, Pictures.Crest("club-1011", ""), "1:1", "+1", 1000),
        new(crest, Pictures.Crest("club-1012", ""), "0:1", "0", 800),
    };
}
