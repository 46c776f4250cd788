using Autofac;
using Velmora.Game.App;
using Velmora.Game.Shop;
using Velmora.Game.Social;

namespace Velmora.Game.DevTools;

/// <summary>The switch of the developers' tools. In the player's build nothing here does anything.</summary>
public static class AdminPanel
{
    static readonly Type[] Groups =
    [
        typeof(AnnouncementCheats), typeof(CardGenerationCheat), typeof(CollectionCheats), typeof(DUELOCheats), typeof(CrashCheat), typeof(EndpointCheats),
        typeof(FTUECheats), typeof(InternetCheats), typeof(LeaderboardCheats), typeof(LeaguesCheats), typeof(LocalNotificationCheats), typeof(MatchCheats),
        typeof(MemoryCheats), typeof(RatingCheats), typeof(RetentionCheat), typeof(RewardsCheats), typeof(TalentScoutCheats), typeof(TimeCheats),
        typeof(DailyRewardsCheats), typeof(AdsCheats),
    ];

    static DebugPanel? _panel;

    /// <summary>Set by the build property <c>DevTools</c>, and by nothing else.</summary>
#if DEV_TOOLS
    public static bool IsEnabled => true;
#else
    public static bool IsEnabled => false;
#endif

    /// <summary>Lays button, watermark and panel over the game, and fills the panel.</summary>
    public static void Initialize(ILifetimeScope game)
    {
        if (!IsEnabled) return;
        var tools = game.BeginLifetimeScope(builder =>
        {
            builder.Service<DebugConsole>();
            builder.RegisterTypes(Groups);
        });
        game.Disposer.AddInstanceForDisposal(tools);
        _panel = new DebugPanel(tools.Resolve<DebugConsole>(), game.Resolve<VersionInfo>());
        game.Resolve<GameStage>().ShowBelowDialogs(_panel);
        foreach (var group in Groups) AddCheats(tools.Resolve(group));
        AddCheats(game.Resolve<ShopService>().ShopCheats);
        AddCheats(game.Resolve<SocialService>().Cheats);
    }

    public static void OpenPanel() => _panel?.Open();

    public static void ClosePanel() => _panel?.Close();

    public static void RefreshPanel()
    {
        ClosePanel();
        OpenPanel();
    }

    /// <summary>The group's public properties and methods that have a <see cref="System.ComponentModel.CategoryAttribute"/> become options.</summary>
    public static void AddCheats(object group) => _panel?.Options.AddRange(DebugOption.Of(group));

    public static void RemoveCheats(object group) => _panel?.Options.RemoveAll(option => option.Group == group);
}
