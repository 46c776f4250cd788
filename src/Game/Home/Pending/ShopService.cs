using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>Nothing is sold yet.</summary>
public sealed class ShopService(Bus bus)
{
    /// <summary>Home can show offers that are known from an earlier load.</summary>
    public bool HasSpecialOffers => false;

    public Task GetLatest(bool forceUpdate, CancellationToken token) => Task.CompletedTask;

    /// <summary>Leads to the section that sells a currency.</summary>
    public void OpenShop(CurrencyType currency) => bus.Publish(new GameStateChangeEvent(EGameState.Shop));
}
