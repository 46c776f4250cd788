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
    public static void Get(this IEndpointRouteBuilder web, string path, Func<HttpContext, IResult> answer) => web.Get(path, http => Task.FromResult(answer(http)));

    public static void Get(this IEndpointRouteBuilder web, string path, Func<HttpContext, Task<IResult>> answer) => web.MapGet(path, Handler(answer));

    public static void Post(this IEndpointRouteBuilder web, string path, Func<HttpContext, Task<IResult>> answer) => web.MapPost(path, Handler(answer));

    /// <summary>A part of the path that stands in braces in the route.</summary>
    public static string Part(this HttpContext http, string name) => (string)http.Request.RouteValues[name]!;

    /// <summary>The body, or null when it is no such record.</summary>
    public static async Task<T?> Read<T>(this HttpRequest request) where T : class => Parse<T>(await request.ReadBody());

    public static async Task<byte[]> ReadBody(this HttpRequest request)
    {
        using var body = new MemoryStream();
        await request.Body.CopyToAsync(body, request.HttpContext.RequestAborted);
        return body.ToArray();
    }

    /// <summary>Null when the body is no such record.</summary>
    public static T? Parse<T>(byte[] body) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(body, JsonSerializerOptions.Web);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static RequestDelegate Handler(Func<HttpContext, Task<IResult>> answer) => async http => await (await answer(http)).ExecuteAsync(http);
}
