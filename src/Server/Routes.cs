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
    public static async Task<T?> Read<T>(this HttpRequest request) where T : class
    {
        try
        {
            return await JsonSerializer.DeserializeAsync<T>(request.Body, JsonSerializerOptions.Web, request.HttpContext.RequestAborted);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static RequestDelegate Handler(Func<HttpContext, Task<IResult>> answer) => async http => await (await answer(http)).ExecuteAsync(http);
}
