namespace Velmora.Game;

/// <summary>Where a view is shown, and what it is made from.</summary>
public sealed record ViewDefinition(EViewKey Key, EViewLayer Layer, Template Template)
{
    /// <summary>The template's place in the content catalogue.</summary>
    public AssetReference Reference => $"Views/{Key}";
}

public sealed class ViewTable
{
    /// <summary>
    /// Every view of the game. Views that are seen together need layers of their own, since a layer holds one view;
    /// all state screens share the lowest layer, where the next one takes the place of the last.
    /// </summary>
    public static IReadOnlyList<ViewDefinition> GameViews { get; } =
    [
        // start, dialogs, bars and toasts
        new(EViewKey.Welcome, EViewLayer.Background, Template.Of<WelcomeView>()),
        new(EViewKey.ToastNotification, EViewLayer.Notification, Template.Of<ToastNotificationView>()),
        new(EViewKey.InGameLoading, EViewLayer.Loading, Template.Of<LoadingView>()),
        new(EViewKey.TopBar, EViewLayer.TopBar, Template.Of<TopBarView>()),
        new(EViewKey.TabBar, EViewLayer.TabBar, Template.Of<TabBarView>()),

        // account
        new(EViewKey.Login, EViewLayer.Background, Template.Of<SignupView>()),
        new(EViewKey.ConfirmLogin, EViewLayer.Foreground, Template.Of<ConfirmLoginView>()),
        new(EViewKey.UserInfo, EViewLayer.Background, Template.Of<UserInfoView>()),
        new(EViewKey.ForceUpdate, EViewLayer.Background, Template.Of<ForceUpdateView>()),

        // squad and cards
        new(EViewKey.SquadCollection, EViewLayer.Background, Template.Of<SquadCollectionView>()),
        new(EViewKey.CardInspector, EViewLayer.Inspector, Template.Of<CardInspectorView>()),
        new(EViewKey.Training, EViewLayer.SquadBuilding, Template.Of<TrainingView>()),
        new(EViewKey.SkillInspector, EViewLayer.Overlay, Template.Of<SkillInspectorView>()),

        // home, tutorial and events
        new(EViewKey.Settings, EViewLayer.Background, Template.Of<SettingsView>()),
        new(EViewKey.Language, EViewLayer.Overlay, Template.Of<LanguageView>()),
        new(EViewKey.LanguageConfirm, EViewLayer.Popup, Template.Of<GenericPopup>()),
        new(EViewKey.LogOutConfirm, EViewLayer.Popup, Template.Of<GenericPopup>()),
        new(EViewKey.RedeemCode, EViewLayer.Popup, Template.Of<RedeemCodeView>()),
        new(EViewKey.MaintenanceFeatureMessagingPopup, EViewLayer.Foreground, Template.Of<InAppNotificationView>()),
        new(EViewKey.MainMenu, EViewLayer.Background, Template.Of<HomeView>()),

        // features still to come
        new(EViewKey.ClubProgression, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.PlayerProfile, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.Division, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.ExploreProfiles, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.FriendsReferralReward, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.Shop, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.Squad, EViewLayer.Background, Template.Of<ComingSoonView>()),
        new(EViewKey.LeagueSelection, EViewLayer.Background, Template.Of<ComingSoonView>()),
    ];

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
        EViewLayer.PackOpeningSummary,
        EViewLayer.Foreground,
        EViewLayer.PreLoader,
        EViewLayer.Ftue,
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
