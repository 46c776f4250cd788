using Velmora.Game.Analytics;

namespace Velmora.Game.Tutorial;

/// <summary>A step of a tutorial has begun that brings its own record.</summary>
public readonly record struct SendFtueAnalyticEventAnalyticEvent(AnalyticsEvent AnalyticEvent, bool SendToProductAnalytics, bool SendToAttribution);

/// <summary>The player sees the stars of which he may pick one.</summary>
public readonly record struct PickYourStarPageAnalyticEvent;

/// <summary>The player has picked his first star.</summary>
public readonly record struct StarSelectionEvent(
    string CardName, string Gender, string Edition, string Position, string DetailedPosition, int OVR, string Nationality, string Club, string UserCardId);
