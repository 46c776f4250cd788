using Avalonia.Controls;
using Avalonia.Media;

namespace Velmora.Game.UI;

/// <summary>Whose eleven it is: the club's crest and name, and its owner's picture.</summary>
public partial class ClubLine : UserControl
{
    public ClubLine() => InitializeComponent();

    public void Show(IImage? crest, string? name, IImage picture) => (Crest.Source, ClubName.Text, Picture.Source) = (crest, name, picture);
}
