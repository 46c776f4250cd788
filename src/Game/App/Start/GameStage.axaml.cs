using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>All that a player sees: a stage of 1440 x 2560 units, scaled into whatever holds it.</summary>
public partial class GameStage : UserControl
{
    public GameStage()
    {
        InitializeComponent();
        SizeChanged += (_, change) => Surroundings.IsVisible = change.NewSize.AspectRatio > Stage.Width / Stage.Height * 1.05;
    }

    /// <summary>Puts the layers of a new run on the stage, the lowest first.</summary>
    public void Show(params IEnumerable<Control> layers)
    {
        Stage.Children.Clear();
        Stage.Children.AddRange(layers);
    }
}
