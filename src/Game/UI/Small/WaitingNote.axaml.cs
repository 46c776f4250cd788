using Avalonia.Controls;

namespace Velmora.Game.UI;

/// <summary>Tells in a match that it waits for the server, and covers nothing of it.</summary>
public partial class WaitingNote : UserControl
{
    public WaitingNote() => InitializeComponent();
}
