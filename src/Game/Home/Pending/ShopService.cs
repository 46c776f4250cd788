namespace Velmora.Game.Home;

/// <summary>Nothing is sold yet.</summary>
public sealed class ShopService
{
    /// <summary>Home can show offers that are known from an earlier load.</summary>
    public bool HasSpecialOffers => false;

    public Task GetLatest(bool forceUpdate, CancellationToken token) => Task.CompletedTask;
}
