using Autofac;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Matches;

/// <summary>Holds the states of a match, and a scope with the services that live for just this match.</summary>
public sealed class MatchGameState : VelmoraGameState
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly Frames _frames = null!;

    ILifetimeScope? _scope;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _scope = Container.BeginLifetimeScope("MatchLifetimeScope", RegisterServices);
        _scope.Inject(this);
        ShortMatchExperienceConfig.Instance ??= await _catalogue.LoadAsync<ShortMatchExperienceConfig>(ShortMatchExperienceConfig.Key);
        if (_player.IsRefreshPlayerReserveInProgress) await _frames.Until(() => !_player.IsRefreshPlayerReserveInProgress, token);
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _scope?.Dispose();
        _scope = null;
        return Task.CompletedTask;
    }

    public static void RegisterServices(ContainerBuilder builder)
    {
        builder.Service<Matchmaking>();
        builder.Service<MatchWebSocket>().WithParameter(
            (parameter, _) => parameter.ParameterType == typeof(string),
            (_, scope) => scope.Resolve<BackEndEndpointConfig>().Current.WebServiceDivisionStreamerUrl);
        builder.Service<MatchEventList>();
        builder.Service<ShortMatchService>();
        builder.Service<KeyEventsService>();
    }
}
