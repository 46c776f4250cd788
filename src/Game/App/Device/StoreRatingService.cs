using Material.Icons;
using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>For attribution and for product analytics.</summary>
public readonly record struct RatePopupShown;

/// <summary>Asks once on each machine for a rating. A desktop has no store to ask: who agrees gets a page of the server.</summary>
public sealed class StoreRatingService(PreferenceStore preferences, NativeDialog dialog, DesktopService desktop, BackEndEndpointConfig endpoints, Bus bus)
{
    const string AlreadyRated = "ALREADY_RATED";

    public void TryShowRatePopup()
    {
        if (preferences.GetInt(AlreadyRated) > 0) return;
        preferences.Set(AlreadyRated, 1);
        Detached.Run(RateAndReview);
        bus.Publish(new RatePopupShown());
    }

    /// <summary>Asks also who has been asked before.</summary>
    public async Task RateAndReview()
    {
        var isAccepted = await dialog.OfferAsync(
            Terms.Get("iOS_Prompts/Rating_Title"), Terms.Get("iOS_Prompts/Rating_Desc"), Terms.Get("Common/Yes"), Terms.Get("Common/NotNow"), icon: MaterialIconKind.Star);
        if (isAccepted) await desktop.OpenExternalUrl(endpoints.Current.PlatformUrl + "rate");
    }
}
