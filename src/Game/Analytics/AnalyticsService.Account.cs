/*
 * Ties records and crash reports to the player who signs in. A successful sign-in and the player's
 * details may come in either order, so OnLogin keeps the method in _unreportedLogin, and
 * HandleOnLoginSuccessWithUserDetails reports it once both are there. The details arrive by
 * OnUserDetails, or straight from PlayerManager if it is initialized already. The retention check
 * is put off in a similar way until attribution is open.
 */
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using static Velmora.Game.Analytics.AnalyticsEvents;

namespace Velmora.Game.Analytics;

/// <summary>Who plays: his ids, his sign-ins, and whether he came back. His e-mail reaches no sink.</summary>
public sealed partial class AnalyticsService
{
    const string LoginEventName = "login", AuthAttemptEventName = "auth_attempt";

    string _productAnalyticsUserId = "";
    /// <summary>
    /// Set when a check was asked for while attribution was closed; InitializeAttributionAsync
    /// reads it and asks again.
    /// </summary>
    bool _isRetentionCheckDue;

    /// <summary>The method of a sign-in whose player is still being loaded.</summary>
    string? _unreportedLogin;

    public void OnLogin(bool isSuccess, string authMethod, bool isFtue)
    {
        if (isSuccess)
        {
            _unreportedLogin = authMethod;
            // With the details at hand, the user id is set before LoginSuccess is sent. Try keeps
            // a failure here from stopping the records below.
            if (playerManager.IsInitialized && playerManager.GetUserDetails() is { } details) Try(HandleOnLoginSuccessWithUserDetails, details);
            SendProductAnalyticsEvent(LoginSuccess());
            if (isFtue) SendAttributionEvent(FtueEventRegistered(preferences));
        }
        else SendProductAnalyticsEvent(LoginFailed(authMethod, "Error Unknown"));
        SendAttributionEvent(QelLoginSuccess(isSuccess, authMethod));
    }

    public void SetUserId(string? userId)
    {
        var id = "vluser-" + userId;
        // The first id holds for the life of this service: after "vluser-1", a call with "2"
        // changes nothing, while "1" passes again.
        if (string.IsNullOrEmpty(userId) || _productAnalyticsUserId != "" && _productAnalyticsUserId != id) return;
        product.UserId = _productAnalyticsUserId = id;
        crashes.SetCustomKey("DeviceId", product.DeviceId is "" ? "Unknown Device id" : product.DeviceId);
    }

    void HearAccount()
    {
        product.DeviceId = queryManager.GetDeviceId();
        Product<LoginAttemptAnalyticEvent>(m => LoginAttempt(m.AuthMethod));
        On<AuthAttemptAnalyticEvent>(LogAnalyticsEventAuthAttempt);
        On<LoginResultAnalyticEvent>(m => OnLogin(m.IsSuccess, m.AuthMethod, m.IsFtue));
        On<UserDetailsReceivedEvent>(m => OnUserDetails(m.UserDetails));
        On<CheckRetentionEvent>(_ => CheckRetention());
    }

    void LogAnalyticsEventAuthAttempt(AuthAttemptAnalyticEvent m)
    {
        // Goes straight to the platform sink, past the queues. The invariant culture keeps "IOS"
        // as "ios" under a Turkish locale too.
        platform.LogEvent(AuthAttemptEventName, [("success", m.Success.ToString()), ("platform_connection", m.Platform.ToLowerInvariant()), .. PerformanceMonitor.CommonParameters]);
        performanceMonitor.Count(AuthAttemptEventName, "Authentication Attempt");
    }

    void OnUserDetails(UserDetails details)
    {
        crashes.UserId = details.PlatformId;
        crashes.SetCustomKey("CoreId", details.CoreId);
        crashes.SetCustomKey("PlatformId", details.PlatformId);
        crashes.SetCustomKey("Username", details.Username);
        HandleOnLoginSuccessWithUserDetails(details);
    }

    void HandleOnLoginSuccessWithUserDetails(UserDetails details)
    {
        if (_unreportedLogin is not { } authMethod) return;
        // Cleared before the sends, so details that arrive again, or a failure below, don't report
        // the same sign-in twice.
        _unreportedLogin = null;
        SetUserId(details.PlatformId);
        platform.UserId = details.PlatformId;
        platform.LogEvent(LoginEventName, [("method", authMethod), .. PerformanceMonitor.CommonParameters]);
        performanceMonitor.Count(LoginEventName, "Event Login");
        // Just "true" or "false" is handed on, not the address; without an address the property is
        // left as it was.
        if (!string.IsNullOrEmpty(details.Email)) platform.SetUserProperty("developer_tester", details.Email.Contains(settings.TesterEmailSuffix) ? "true" : "false");
    }

    /// <summary>The check stores dates at the server, so it waits for consent like its record.</summary>
    void CheckRetention()
    {
        _isRetentionCheckDue = !CanSendToAttribution;
        if (CanSendToAttribution) Detached.Run(() => retention.Run(SendAttributionEvent));
    }
}
