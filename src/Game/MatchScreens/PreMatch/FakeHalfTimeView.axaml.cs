using Velmora.Game.Framework;

namespace Velmora.Game.MatchScreens;

/// <summary>Can stand in the place of half time while screens are tried out.</summary>
public partial class FakeHalfTimeView : VelmoraBaseView
{
    public FakeHalfTimeView() => InitializeComponent();
}
