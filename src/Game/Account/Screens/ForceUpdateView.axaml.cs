namespace Velmora.Game;

/// <summary>The end of the road for a version that is too old.</summary>
public partial class ForceUpdateView : VelmoraBaseView
{
    public ForceUpdateView() => InitializeComponent();

    /// <summary>The server knows where its players get the game.</summary>
    public void Inject(DesktopService desktop, BackEndEndpointConfig endpoints) =>
        Update.Click += (_, _) => Detached.Run(() => desktop.OpenExternalUrl(endpoints.Current.PlatformUrl + "update"));
}
