using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server;

/// <summary>
/// Addresses with plain handlers. The framework can also fill a handler's parameters by itself,
/// but that holds up the first request after a start by a quarter of a second.
/// </summary>
static class Routes
{
    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web) { AllowDuplicateProperties = false };

    public static void Get(this IEndpointRouteBuilder web, string path, Func<HttpContext, IResult> answer) => web.Get(path, http => Task.FromResult(answer(http)));

    public static void Get(this IEndpointRouteBuilder web, string path, Func<HttpContext, Task<IResult>> answer) => web.MapGet(path, Handler(answer));

    public static void Post(this IEndpointRouteBuilder web, string path, Func<HttpContext, Task<IResult>> answer) => web.MapPost(path, Handler(answer));

    /// <summary>A part of the path that stands in braces in the route.</summary>
    public static string Part(this HttpContext http, string name) => (string)http.Request.RouteValues[name]!;

    /// <summary>The body, or null when it is no such record.</summary>
    public static async Task<T?> Read<T>(this HttpRequest request) where T : class => Parse<T>(await request.ReadBody());

    public static async Task<IFormCollection> ReadForm(this HttpRequest request)
    {
        try
        {
            return request.ContentType?.StartsWith("application/x-www-form-urlencoded", StringComparison.OrdinalIgnoreCase) == true
                ? await request.ReadFormAsync()
                : throw new BadHttpRequestException("This address takes a form.", StatusCodes.Status415UnsupportedMediaType);
        }
        catch (Exception fault) when (fault is InvalidDataException or NotSupportedException)
        {
            throw new BadHttpRequestException("This form can't be read.");
        }
    }

    /// <summary>The bytes of a JSON body.</summary>
    public static async Task<byte[]> ReadBody(this HttpRequest request)
    {
        if (!request.HasJsonContentType())
            throw new BadHttpRequestException("This address takes JSON.", StatusCodes.Status415UnsupportedMediaType);
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body, request.HttpContext.RequestAborted);
        return body.ToArray();
    }

    /// <summary>Null when the body is no such record.</summary>
    public static T? Parse<T>(byte[] body) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(body, Json);
        }
        catch (Exception fault) when (fault is JsonException or InvalidOperationException or ArgumentException)
        {
            // The last two tell of a broken text and of a member that comes twice.
            return null;
        }
    }

    static RequestDelegate Handler(Func<HttpContext, Task<IResult>> answer) => async http => await (await answer(http)).ExecuteAsync(http);
}
