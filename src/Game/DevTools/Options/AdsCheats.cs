using System.ComponentModel;
using Velmora.Game.App;
using Velmora.Game.Shop;

namespace Velmora.Game.DevTools;

public sealed class AdsCheats(AdsService ads, NativeDialog dialog)
{
    public static bool FakeAdError { get; set; }

    [Category("zzAds")]
    public bool ToggleAdError { get => FakeAdError; set => FakeAdError = value; }

    /// <summary>The videos are the game's own: all there is to tell is which of them are ready.</summary>
    [Category("zzAds")]
    public void ShowMediationDebugger() => dialog.OpenDialog(
        "Videos",
        string.Join('\n', ads.AdUnitIds.Select(id => $"{id}: {(ads.IsReadyToDisplayAd(id) ? "ready" : "not ready")}").DefaultIfEmpty("None has been asked for.")),
        Terms.Get("Common/Ok"));
}
