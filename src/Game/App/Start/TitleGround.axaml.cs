using Avalonia.Controls;
using Avalonia.Media.Imaging;

namespace Velmora.Game;

/// <summary>The ground at night with emblem and name: behind the boot screen and all that comes before home.</summary>
public partial class TitleGround : UserControl
{
    public TitleGround() => InitializeComponent();

    /// <summary>The server may have sent a picture of the ground in the present season.</summary>
    public void Inject(ContentCatalogue catalogue)
    {
        if (catalogue.Exists(nameof(TitleGround))) Detached.Run(async () => Season.Source = await catalogue.LoadAsync<Bitmap>(nameof(TitleGround)));
    }
}
