using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Events;

namespace Velmora.Game.Collection;

/// <summary>The sign over the flower of a stage event, for as long as the event lasts.</summary>
public partial class HexagonTileSetHighlight : UserControl
{
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    public HexagonTileSetHighlight() => InitializeComponent();

    public void Init()
    {
        if (_stage.GetActiveStageEvent() is { } running && !running.EventEnded(_time.GetServerTime())) Timer.Init(running.EndDate, this.Destroy);
        else IsVisible = false;
    }
}
