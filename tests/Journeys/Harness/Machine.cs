using Autofac;
using Velmora.Server;

namespace Velmora.Tests;

/// <summary>A player's computer on which the game runs without its screens. Another one with the same folder is the next start.</summary>
public sealed class Machine : IDisposable
{
    readonly IContainer _services;

    /// <param name="replace">Puts a test's own services in the place of the game's.</param>
    public Machine(GameServer server, string folder, Action<ContainerBuilder>? replace = null)
    {
        Folder = new DataFolder(folder);
        var builder = new ContainerBuilder();
        builder.RegisterInstance(new Frames(TimeProvider.System));
        builder.RegisterInstance<TimeProvider>(new HastyClock());
        builder.RegisterInstance(Folder);
        builder.RegisterInstance(new GameOptions(Folder, () => Task.FromResult(new Uri(server.Address)), () => { }, SoundDriver.None));
        builder.RegisterInstance(new NativeDialog());
        builder.RegisterInstance(new GameStage());
        builder.RegisterInstance(new PreferenceStore(Folder.File("preferences.json")));
        builder.RegisterInstance(new SecureStore(Folder.File("secrets.json")));
        PlatformServices.Register(builder);
        builder.Service<LoginService>();
        builder.Service<FtueService>();
        builder.Service<UserInfoService>();
        builder.Register(scope => new DeepLinkService(
            new(), scope.Resolve<AuthenticationManager>(), new StateList(States), views: null!, tutorial: null!,
            scope.Resolve<PlayerManager>(), scope.Resolve<ClientGameStateService>(), bars: null!, frames: null!, scope.Resolve<Bus>())).SingleInstance();
        builder.RegisterInstance(Line.CreateClient());
        builder.RegisterInstance(Errors).As<IApplicationErrorService>();
        builder.RegisterInstance(new Numb()).As<IHapticDevice>();
        replace?.Invoke(builder);
        _services = builder.Build();
        Get<BackEndEndpointConfig>().Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new(server.Address)));
        Get<Bus>().Subscribe<GameStateChangeEvent>(change => States.Add(change.State));
    }

    public DataFolder Folder { get; }
    public ErrorList Errors { get; } = [];

    /// <summary>Its clock stands still: no request runs out of time.</summary>
    public Line Line { get; } = new(new HandClock { RingsTimers = true });

    /// <summary>The server does what such requests ask for, but its answers never arrive.</summary>
    public string? LostAnswers
    {
        set
        {
            Line.Mend();
            if (value != null) Line.LoseAnswer(value);
        }
    }

    /// <summary>The states that were asked for.</summary>
    public List<EGameState> States { get; } = [];

    public AuthenticationManager Authentication => Get<AuthenticationManager>();
    public LoginService Login => Get<LoginService>();
    public UserDetails? Player => Get<PlayerManager>().GetUserDetails();

    public T Get<T>() where T : notnull => _services.Resolve<T>();

    public void Dispose() => _services.Dispose();

    /// <summary>Notes where the game would go.</summary>
    sealed class StateList(List<EGameState> states) : IGameStateService
    {
        public VelmoraGameState? CurrentState => null;

        public R3.ReadOnlyReactiveProperty<EGameState> CurrentStateRp { get; } = new R3.ReactiveProperty<EGameState>();

        public Task SetStateAsync(EGameState state, CancellationToken token = default)
        {
            states.Add(state);
            return Task.CompletedTask;
        }
    }

    /// <summary>There is no stage here that could be nudged.</summary>
    sealed class Numb : IHapticDevice
    {
        public bool IsPlaying => false;

        public void Play(HapticClip clip) { }

        public void Stop() { }
    }
}
