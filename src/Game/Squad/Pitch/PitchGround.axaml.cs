using Avalonia.Controls;

namespace Velmora.Game.Squad;

/// <summary>The pitch from above, lit in the middle; it fills the stage.</summary>
public partial class PitchGround : Panel
{
    public PitchGround() => InitializeComponent();
}
