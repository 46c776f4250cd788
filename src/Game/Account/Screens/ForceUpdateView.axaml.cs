using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Account;

/// <summary>The end of the road for a version that is too old.</summary>
public partial class ForceUpdateView : VelmoraBaseView
{
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly BackEndEndpointConfig _endpoints = null!;

    public ForceUpdateView() => InitializeComponent();

    /// <summary>The server knows where its players get the game.</summary>
    protected override void OnInjected() => Update.Click += (_, _) => Detached.Run(() => _desktop.OpenExternalUrl(_endpoints.Current.PlatformUrl + "update"));
}
