using Avalonia.Controls;
using Avalonia.Media.Imaging;

namespace Velmora.Game.UI;

/// <summary>The ground at night with emblem and name: behind the boot screen and all that comes before home.</summary>
public partial class TitleGround : UserControl, IInjected
{
    [Inject] readonly ContentCatalogue _catalogue = null!;

    public TitleGround() => InitializeComponent();

    /// <summary>The server may have sent a picture of the ground in the present season.</summary>
    public void OnInjected()
    {
        if (_catalogue.Exists(nameof(TitleGround))) Detached.Run(async () => Season.Source = await _catalogue.LoadAsync<Bitmap>(nameof(TitleGround)));
    }
}
