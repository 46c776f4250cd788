using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>The screens that links of the game lead to: "tessaroll://", a page and, after a slash, perhaps a value. A feature adds its page here.</summary>
public static class DeeplinkConfig
{
    public const string Scheme = "tessaroll://";

    static readonly Dictionary<string, EGameState> Pages = new()
    {
        ["squad-builder"] = EGameState.Squad,
        ["squad-builder-divisions"] = EGameState.Squad,
        ["squad-builder-leagues"] = EGameState.QuickMatch,
        ["leagues"] = EGameState.QuickMatch,
        ["collection"] = EGameState.Collection,
        ["shop"] = EGameState.Shop,
    };

    /// <summary>Home for a page that isn't known.</summary>
    public static EGameState GetGameState(string link) => Pages.GetValueOrDefault(link.Replace(Scheme, "").Split('/')[0], EGameState.MainMenu);
}
