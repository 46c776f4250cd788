using Avalonia.Controls;

namespace Velmora.Game.MatchScreens;

public partial class MatchBall : Border
{
    public MatchBall() => InitializeComponent();
}
