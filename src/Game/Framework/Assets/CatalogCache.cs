namespace Velmora.Game.Framework;

/// <summary>Loads each asset of the catalogue once, however many ask for it, and keeps it until it is released.</summary>
public sealed class CatalogCache(ContentCatalogue catalogue) : IAssetProvider
{
    readonly Dictionary<AssetReference, object> _cachedAssets = [];
    readonly Dictionary<AssetReference, Task<object?>> _cachedTasks = [];

    public async Task<T?> GetAsync<T>(AssetReference reference) where T : class
    {
        if (TryGet<T>(reference, out var cached)) return cached;
        if (_cachedTasks.TryGetValue(reference, out var running))
        {
            if (await running is { } shared) return shared as T;
            EngineLog.Warning($"{nameof(CatalogCache)} Existing loading tasks has completed with failure.");
        }
        return await LoadOnce<T>(reference) as T;
    }

    /// <summary>True also for an asset of another kind, which then is none.</summary>
    public bool TryGet<T>(AssetReference reference, out T? asset) where T : class
    {
        var isCached = _cachedAssets.TryGetValue(reference, out var cached);
        asset = cached as T;
        return isCached;
    }

    public void Release(AssetReference reference)
    {
        if (!_cachedAssets.Remove(reference))
            EngineLog.Warning($"{nameof(CatalogCache)} Trying to release an already unloaded or external asset reference");
    }

    /// <summary>Of several who try again after a failure, the first starts the load, and the others join it or find it done.</summary>
    Task<object?> LoadOnce<T>(AssetReference reference) where T : class
    {
        if (_cachedAssets.TryGetValue(reference, out var cached)) return Task.FromResult<object?>(cached);
        if (_cachedTasks.TryGetValue(reference, out var running)) return running;
        var load = LoadAssetAsync<T>(reference);
        if (!load.IsCompleted) _cachedTasks[reference] = load;
        return load;
    }

    async Task<object?> LoadAssetAsync<T>(AssetReference reference) where T : class
    {
        try
        {
            return _cachedAssets[reference] = await catalogue.LoadAsync<T>(reference.ToString());
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            EngineLog.Warning($"{nameof(CatalogCache)} Loading asset `{reference}` failed");
            return null;
        }
        finally
        {
            _cachedTasks.Remove(reference);
        }
    }
}
