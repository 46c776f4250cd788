namespace Velmora.Game.Framework;

public interface IAssetProvider
{
    /// <summary>None when the asset can't be loaded or is of another kind.</summary>
    Task<T?> GetAsync<T>(AssetReference reference) where T : class;

    /// <summary>Forgets the asset: the next request loads it anew.</summary>
    void Release(AssetReference reference);
}
