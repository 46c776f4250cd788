using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <param name="Code">Goes into the page's address.</param>
/// <param name="Key">Stays in the game, and fetches the outcome.</param>
public sealed record BrowserVisit(string Code, string Key);

/// <param name="Session">Empty while the player hasn't signed in on the page.</param>
public sealed record BrowserOutcome(string Session);

/// <param name="Token">Proves the account, once and for a short while.</param>
public sealed record ProviderProfile(
    [property: JsonProperty("name")] string? Name,
    [property: JsonProperty("email")] string? Email,
    [property: JsonProperty("token")] string? Token,
    [property: JsonProperty("social_id")] string? SocialId,
    [property: JsonProperty("image_url")] string? ImageUrl);

public sealed class BeginBrowserVisitRequest() : PlatformRequest<BrowserVisit>("account/browser/begin", new { });

/// <summary>Refused when the visit is over.</summary>
public sealed class PollBrowserVisitRequest(string key) : PlatformRequest<BrowserOutcome>("account/browser/poll", new { key });

public sealed class EndBrowserVisitRequest(string key) : PlatformRequest<bool>("account/browser/end", new { key });

public sealed class GetProviderProfileRequest(string session) : PlatformRequest<ProviderProfile>("account/browser/profile", new { session });

public sealed class GetServerAuthCodeRequest(string session) : PlatformRequest<string>("account/browser/auth-code", new { session });
