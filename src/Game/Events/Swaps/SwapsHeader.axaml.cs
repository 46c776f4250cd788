using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Events;

/// <summary>The way back, a title, and how long the swaps last.</summary>
public partial class SwapsHeader : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;

    public SwapsHeader() => InitializeComponent();

    public void Init(string titleTerm)
    {
        Title.SetTerm(titleTerm);
        Timer.Init(_swaps.CurrentSwapsEndTime);
    }
}
