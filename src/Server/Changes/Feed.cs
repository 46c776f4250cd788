using Microsoft.Extensions.DependencyInjection;

namespace Velmora.Server.Changes;

/// <summary>Finds the listeners only when there is something to tell, so that they may use the very rules that they listen to.</summary>
sealed class Feed(IServiceProvider services)
{
    public void Tell<T>(Transaction transaction, T activity)
    {
        foreach (var listener in services.GetServices<IListener<T>>())
            listener.Hear(transaction, activity);
    }
}
