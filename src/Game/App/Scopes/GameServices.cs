using Autofac;

namespace Velmora.Game;

/// <summary>The services of the game itself, made once the platform is ready. Their order is the order of their ticks.</summary>
public static class GameServices
{
    public static void Register(ContainerBuilder builder)
    {
        // start
        builder.Service<GameEntryPoint>();

        // input and game states
        builder.Service<InputManager>();
        builder.Service<VelmoraGameStateMap>().As<IGameStateMap>();
        builder.Service<VelmoraGameStateService>().AsImplementedInterfaces();

        // sign-in
        builder.Service<LoginService>();
        builder.Service<UserInfoService>();

        // squad and cards
        builder.Service<UpgradeFlow>();

        // bars and features
        builder.Service<BarsService>();
        builder.Service<AnnouncementService>();

        // features still to come
        builder.Service<ShopService>();
        builder.Service<RewardsService>();
        builder.Service<LeagueService>();
        builder.Service<LeaderboardService>();
        builder.Service<DailyDrillsService>();
        builder.Service<DailyRewardsService>();
        builder.Service<VersusEventService>();
        builder.Service<StageEventService>();
        builder.Service<DynamicFtueService>();
        builder.Service<DeepLinkService>();
        builder.Service<FriendsReferralService>();
    }
}
