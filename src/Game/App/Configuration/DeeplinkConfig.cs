using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The screens that links of the game lead to: "tessaroll://", a page and, after a slash, perhaps a value. A feature adds its page to the record.</summary>
public sealed record DeeplinkConfig(SerializableDictionary<string, EGameState> DeepLinkToGameState)
{
    public const string Scheme = "tessaroll://";

    public bool TryGetGameState(string page, out EGameState state) => DeepLinkToGameState.TryGetValue(page, out state);

    /// <summary>Home for a page that isn't known.</summary>
    public EGameState GetGameState(string link) => TryGetGameState(link.Replace(Scheme, "").Split('/')[0], out var state) ? state : EGameState.MainMenu;
}
