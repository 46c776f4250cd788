/*
 * Answers what state a two-team event is in and which texts it shows. Most checks accept null, so
 * callers can pass the shop's latest event without testing it first. CanPurchaseOffer joins the
 * checks for time, teams and purchase.
 */
using System.Diagnostics.CodeAnalysis;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

/// <summary>The rules of a two-team offer: when it runs, and whether the player can still pick a side.</summary>
public static class PickOneBundleUtils
{
    public static bool IsDataValid([NotNullWhen(true)] this PickOneBundleEventData? match) => match?.Teams.Count > 1;

    /// <summary>This version of the game can draw all its teams.</summary>
    public static bool IsVisualConfigValid([NotNullWhen(true)] this PickOneBundleEventData? match, PickOneBundleConfig config) =>
        match.IsDataValid() && match.Teams.TrueForAll(team => config.FindVisualConfig(team.AssetId) != null);

    /// <summary>
    /// The first team's look speaks for the event; a missing look or an empty term gives the
    /// general title.
    /// </summary>
    public static string GetMainOfferTitleLoc(this PickOneBundleEventData? match, PickOneBundleConfig config) =>
        (match.IsDataValid() ? config.FindVisualConfig(match.Teams[0].AssetId)?.MainOfferTitleLoc : null) is { Length: > 0 } term ? term : "MarketMenu/MatchOffer/Main_Title";

    /// <summary>
    /// The start counts and the end doesn't: from 10:00 to 12:00, 10:00 is active and 12:00 is not.
    /// A missing time compares as false, so such an event isn't active.
    /// </summary>
    public static bool IsActive([NotNullWhen(true)] this PickOneBundleEventData? match, DateTime now) => now >= match?.StartTime && now < match.EndTime;

    /// <summary>
    /// Negated so that a missing event or end counts as expired. The exact moment of the end
    /// doesn't yet.
    /// </summary>
    public static bool IsExpired(this PickOneBundleEventData? match, DateTime now) => !(now <= match?.EndTime);

    public static bool IsOfferPurchased(this PickOneBundleEventData? match) => match.IsDataValid() && match.Teams.Exists(team => team.SpecialOffer?.Purchased == true);

    public static bool CanPurchaseOffer([NotNullWhen(true)] this PickOneBundleEventData? match, DateTime now) => match.IsActive(now) && match.IsDataValid() && !match.IsOfferPurchased();

    /// <summary>To one decimal.</summary>
    public static float GetHoursLeft(this PickOneBundleEventData match, DateTime now) => Math.Max(0, MathF.Round((float)((match.EndTime - now)?.TotalHours ?? 0), 1));

    public static string GetTeamName(PickOneBundleTeamData team, PickOneBundleVisualConfig? look) => look?.TeamNameLoc is { Length: > 0 } term ? Terms.Get(term) : team.TeamName;
}
