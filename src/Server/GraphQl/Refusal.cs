namespace Velmora.Server.GraphQl;

/// <summary>The server says no, and the player may read why. Nothing has changed.</summary>
/// <param name="code">What the client tells refusals apart by.</param>
public sealed class Refusal(string message, string? code = null) : Exception(message)
{
    public string? Code => code;
}
