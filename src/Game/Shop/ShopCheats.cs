using System.ComponentModel;

namespace Velmora.Game.Shop;

/// <summary>What developers can change about the shop.</summary>
public sealed class ShopCheats(PreferenceStore preferences)
{
    /// <summary>When it isn't empty, every special offer gets this button.</summary>
    [Category("Shop"), DisplayName("Debug Special Offer Template")]
    public string DebugSpecialOfferTemplate { get; set => field = value.ToLowerInvariant(); } = "";

    /// <summary>Home presents the offer of two teams again.</summary>
    [Category("Shop")]
    public void ResetMatchOfferSeen()
    {
        preferences.Delete("LastHomePickOneBundleEvent");
        preferences.Delete("LastEndedPickOneBundleEvent");
    }
}
