using Microsoft.Extensions.DependencyInjection;
using Velmora.Server.Players;

namespace Velmora.Server.Changes;

/// <summary>Brings a player up to now. Its steps are found at the first use, so that they may use any service.</summary>
sealed class CatchUps(IServiceProvider services)
{
    readonly Lazy<ICatchUp[]> _steps = new(() => [.. services.GetServices<ICatchUp>()]);

    public bool IsDue(Player player, DateTimeOffset now) => _steps.Value.Any(step => step.IsDue(player, now));

    public void Run(Transaction transaction, Player player)
    {
        foreach (var step in _steps.Value.Where(step => step.IsDue(player, transaction.Now)))
            step.CatchUp(transaction, player);
    }
}
