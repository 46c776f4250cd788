/*
 * Loads the name tag's markup and adds no behaviour to it.
 */
using Avalonia.Controls;

namespace Velmora.Game.Tutorial;

public partial class GuideNameTag : UserControl
{
    public GuideNameTag() => InitializeComponent();
}
