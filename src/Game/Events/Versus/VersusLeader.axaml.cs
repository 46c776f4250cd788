/*
 * Takes a side's picture and colour from the event's edition and sets both in one call, so they
 * stay matched.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The leader of a side, in its light.</summary>
public partial class VersusLeader : UserControl
{
    public VersusLeader() => InitializeComponent();

    public void Show(VersusEventConfig.ConfigPerEventType edition, TeamSide side) => (Face.Source, Shine.Fill) = (edition.FaceOf(side), CardLook.Shine(edition.ColorOf(side)));
}
