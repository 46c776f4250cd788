/*
 * Asks for the event and its teams in one request, each team with its special offer in the fields
 * of ShopSelection.Offer.
 */
namespace Velmora.Game.Backend;

/// <summary>The offer of two teams that runs, or ran last.</summary>
public sealed class GetLatestPickOneBundleEventQuery() : BackendQuery<GetLatestPickOneBundleEventResponse>("shop.getLatestPickOneBundleEvent", $$"""
    query Shop { shop { getLatestPickOneBundleEvent { event {
      id eventName startTime endTime backgroundAssetId
      teams { id eventId teamName teamColor assetId currentScore specialOffer { {{ShopSelection.Offer}} } }
    } } } }
    """);

/// <summary>
/// Event can be null, so check it before reading teams.
/// </summary>
public sealed record GetLatestPickOneBundleEventResponse(PickOneBundleEventData? Event);
