namespace Velmora.Game.Framework;

/// <summary>Where a view is shown, and what it is made from.</summary>
public sealed record ViewDefinition(EViewKey Key, EViewLayer Layer, Template Template)
{
    /// <summary>The template's place in the content catalogue.</summary>
    public AssetReference Reference => $"Views/{Key}";
}

/// <summary>Finds a view's definition by its key, and knows the order of the layers.</summary>
public sealed class ViewTable
{
    /// <summary>From the lowest to the highest.</summary>
    static readonly EViewLayer[] OrderedLayers =
    [
        EViewLayer.Background,
        EViewLayer.SquadBuilding,
        EViewLayer.Scoreboard,
        EViewLayer.Leaderboard,
        EViewLayer.Swaps,
        EViewLayer.Inspector,
        EViewLayer.TopBar,
        EViewLayer.TabBar,
        EViewLayer.Overlay,
        EViewLayer.PickOneBundle,
        EViewLayer.Login,
        EViewLayer.Popup,
        EViewLayer.DailyRewards,
        EViewLayer.Rewards,
        EViewLayer.PackOpeningSummary,
        EViewLayer.Foreground,
        EViewLayer.PreLoader,
        EViewLayer.FtuePopup,
        EViewLayer.Ftue,
        EViewLayer.TalentScoutToast,
        EViewLayer.DailyDrillsToastNotification,
        EViewLayer.Notification,
        EViewLayer.Loading,
    ];

    readonly Dictionary<EViewKey, ViewDefinition> _views;

    public ViewTable(ContentCatalogue catalogue, IEnumerable<ViewDefinition> views)
    {
        _views = views.ToDictionary(view => view.Key);
        foreach (var view in _views.Values) catalogue.Add(view.Reference.ToString(), view.Template);
    }

    /// <summary>Views that are made ready while the game starts.</summary>
    public IReadOnlyList<EViewKey> PreloadedViewKeys { get; } = [EViewKey.InGameLoading];

    public static int GetLayerIndex(EViewLayer layer) => Array.IndexOf(OrderedLayers, layer);

    public bool Contains(EViewKey key) => _views.ContainsKey(key);

    public ViewDefinition GetViewDefinition(EViewKey key) =>
        _views.GetValueOrDefault(key) ?? throw new InvalidOperationException($"No view definition found for key '{key}'.");
}
