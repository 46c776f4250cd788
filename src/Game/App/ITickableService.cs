namespace Velmora.Game.App;

/// <summary>A service that works a little in every frame. It must bear ticks before its own initialisation.</summary>
public interface ITickableService
{
    void Tick();
}
