using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>A page that links can name.</summary>
/// <param name="IsUsedByFeature">Its feature reads the link's value, and says when the link is used.</param>
public sealed record LinkPage(string Name, EGameState State, bool IsUsedByFeature = false, DeepLinkAction Action = DeepLinkAction.Generic)
{
    static readonly LinkPage Home = new("home", EGameState.MainMenu);
    static readonly LinkPage Gift = new("talent-scout", EGameState.TalentScout, IsUsedByFeature: true);
    static readonly LinkPage Invitation = new("friends-referral", EGameState.MainMenu, IsUsedByFeature: true, DeepLinkAction.FriendsReferral);

    static readonly LinkPage[] All =
    [
        Home, Gift, Invitation,
        new("squad-builder", EGameState.Squad),
        new("squad-builder-divisions", EGameState.Squad),
        new("squad-builder-leagues", EGameState.QuickMatch),
        new("leagues", EGameState.QuickMatch),
        new("divisions", EGameState.Division),
        new("collection", EGameState.Collection),
        new("shop", EGameState.Shop),
        new("social", EGameState.Explore),
        new("explore", EGameState.Explore),
        new("daily-drills", EGameState.DailyDrills, IsUsedByFeature: true),
    ];

    /// <summary>Home for a name that isn't known.</summary>
    public static LinkPage Named(string name) => Array.Find(All, page => page.Name == name) ?? Home;

    /// <summary>The link of the game in a pasted text, which may also be the shared address of the server's page for it.</summary>
    public static string? FindLink(string text)
    {
        var words = text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
        return Array.Find(words, word => word.StartsWith(DeeplinkConfig.Scheme, StringComparison.Ordinal)) ?? words.Select(Resolve).FirstOrDefault(link => link != null);
    }

    static string? Resolve(string shared) => shared.Split("?_p=") switch
    {
        [var address, var gift] when address.EndsWith("/gift", StringComparison.Ordinal) => $"{DeeplinkConfig.Scheme}{Gift.Name}/{gift}",
        [var address, var code] when address.EndsWith("/invite", StringComparison.Ordinal) => $"{DeeplinkConfig.Scheme}{Invitation.Name}/{code}",
        _ => null,
    };
}
