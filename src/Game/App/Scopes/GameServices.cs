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
        builder.Service<VelmoraGameStateMap>();
        builder.Service<VelmoraGameStateService>().AsImplementedInterfaces();

        // sign-in
        builder.Service<LoginService>();
        builder.Service<UserInfoService>();

        // squad and cards


        // bars and features
        builder.Service<BarsService>();
        builder.Service<AnnouncementService>();

    }
}
