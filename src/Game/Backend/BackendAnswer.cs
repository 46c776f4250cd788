using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What came of a request. Without data it failed: refused by the server when there are errors, unanswered when there is a failure.</summary>
public sealed record BackendAnswer<T>(T? Data, IReadOnlyList<BackendError> Errors, string? Failure = null)
{
    /// <summary>Of HTTP; 0 when there was none.</summary>
    public int StatusCode { get; init; } = Failure == null ? 200 : 0;

    /// <summary>What went wrong, if anything did.</summary>
    public string? Reason => Failure ?? Errors.FirstOrDefault()?.Text;

    public bool IsReached => Failure == null;

    public bool IsRefused => Data is null && Errors.Count > 0;
}

/// <summary>One reason of a refusal.</summary>
public sealed record BackendError(string? Message, IReadOnlyList<string>? Messages, BackendErrorExtensions? Extensions)
{
    public string Text => Message ?? Messages?.FirstOrDefault() ?? "";

    /// <summary>The reason as the server words it for players.</summary>
    public string ClientText => Extensions?.ClientError ?? Text;

    /// <summary>Names the reason for the program, such as "username_exists"; empty when the server gives none.</summary>
    public string Code => Extensions?.ErrorCodes?.FirstOrDefault() ?? "";
}

public sealed record BackendErrorExtensions([JsonProperty("error_codes")] IReadOnlyList<string>? ErrorCodes, [JsonProperty("client_error")] string? ClientError = null);
