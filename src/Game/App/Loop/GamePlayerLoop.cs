using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Ticks the game's services once a frame. One that fails costs the others the rest of that frame, never the next one.</summary>
public sealed class GamePlayerLoop(IReadOnlyList<ITickableService> services, IApplicationErrorService errors)
{
    public void Tick()
    {
        try
        {
            foreach (var service in services) service.Tick();
        }
        catch (Exception failure)
        {
            errors.Report(failure);
        }
    }
}
