using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The screens that features name in their own data, as a drill names where it is played.</summary>
public sealed record DeeplinkConfig(SerializableDictionary<string, EGameState> DeepLinkToGameState)
{
    /// <summary>A link of the game is this, a page and, after a slash, perhaps a value.</summary>
    public const string Scheme = "tessaroll://";

    public bool TryGetGameState(string page, out EGameState state) => DeepLinkToGameState.TryGetValue(page, out state);
}
