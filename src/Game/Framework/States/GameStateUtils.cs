namespace Velmora.Game.Framework;

/// <summary>The way to the game states for services that are made before them. Nothing is here until the first state has been entered.</summary>
public static class GameStateUtils
{
    public static IGameStateService? VelmoraGameStateService { get; private set; }

    public static void Initialize(IGameStateService service) => VelmoraGameStateService = service;
}
