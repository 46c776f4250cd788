/*
 * Loads the pooling config, then the templates of the chosen groups side by side, and makes a pool
 * for each under its asset key. CreatePool also takes pools directly. GetPool only looks up, so a
 * pool must exist before it is asked for.
 */
namespace Velmora.Game.Framework;

/// <summary>Every pool of the game that several screens share, under its key.</summary>
public sealed class VelmoraPoolingService(ContentCatalogue catalogue, ISceneObjectInstantiator instantiator)
{
    readonly Dictionary<string, ISceneObjectPool> _pools = [];
    bool _isInitialized;

    /// <summary>Builds the configured pools, once.</summary>
    public async Task InitializeAsync(IProgress<float>? progress = null)
    {
        if (!_isInitialized)
        {
            // Set before the first await, so an overlapping call can't add the same keys again.
            _isInitialized = true;
            progress?.Report(0);
            var config = await catalogue.LoadAsync<VelmoraPoolingConfig>("PoolingConfig");
            await Task.WhenAll(config.PoolGroupConfigs
                .Where(group => group.AssetReference.RuntimeKeyIsValid && group.LoadOnServiceInitialization)
                .Select(LoadAndCreatePool));
        }
        progress?.Report(1);
    }

    public void CreatePool(string key, Template template, int initialCapacity = 10, int maxSize = SceneObjectPool.DefaultMaxSize, bool preFill = false)
    {
        var pool = new SceneObjectPool(instantiator, template, maxSize);
        // Throws when the key is taken, before any object is made.
        _pools.Add(key, pool);
        // Without preFill the initial capacity has no effect, and objects are made on demand.
        if (preFill) pool.Prefill(initialCapacity);
    }

    /// <summary>
    /// Throws for an unknown key.
    /// </summary>
    public ISceneObjectPool GetPool(string key) => _pools[key];

    async Task LoadAndCreatePool(PoolGroupConfig group)
    {
        var key = group.AssetReference.ToString();
        CreatePool(key, await catalogue.LoadAsync<Template>(key), group.InitialCapacity, group.MaxSize, group.Prefill);
    }
}
