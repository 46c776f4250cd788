using Avalonia.Controls;

namespace Velmora.Game.Events;

/// <summary>A stretch of the event's track: a step, or the start, where the leader of the player's side stands.</summary>
public partial class VersusStepCell : UserControl
{
    public VersusStepCell() => InitializeComponent();

    /// <summary>Of the step that it shows; -1 for the start.</summary>
    public int Index { get; set; }
}
