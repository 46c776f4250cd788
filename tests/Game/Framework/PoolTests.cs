using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class PoolTests : ISceneObjectInstantiator
{
    readonly Panel _screen = new();

    Control ISceneObjectInstantiator.Instantiate(Template template) => template.Create();

    [AvaloniaFact]
    public void A_released_object_leaves_its_place_and_comes_back_clean()
    {
        var pool = new SceneObjectPool(this, Template.Of<Tile>(), maxSize: 1);
        var first = Show(pool);
        var second = Show(pool);

        first.Pool!.Release(first);
        second.Pool!.Release(second);

        Assert.Empty(_screen.Children);
        Assert.True(first.IsAlive());
        Assert.False(second.IsAlive());
        Assert.Equal("", first.Text);
        Assert.Same(first, Show(pool));
        Assert.True(first.IsVisible);
        Assert.NotSame(first, Show(pool));
    }

    [AvaloniaFact]
    public void A_pool_never_holds_an_object_twice_nor_a_destroyed_one()
    {
        var pool = new SceneObjectPool(this, Template.Of<Tile>());
        var (released, destroyed) = (Show(pool), Show(pool));
        destroyed.Destroy();
        pool.Release(destroyed);
        pool.Release(released);
#if DEBUG
        Assert.Throws<InvalidOperationException>(() => pool.Release(released));
#else
        pool.Release(released);
#endif

        Assert.Same(released, pool.Get());
        var next = pool.Get();
        Assert.NotSame(released, next);
        Assert.NotSame(destroyed, next);
    }

    [AvaloniaFact]
    public async Task The_service_builds_the_configured_pools()
    {
        var config = Path.GetTempFileName();
        File.WriteAllText(config, """
            { "PoolGroupConfigs": [
              { "AssetReference": "Tile", "LoadOnServiceInitialization": true, "InitialCapacity": 3, "Prefill": true },
              { "AssetReference": "Later" },
              { "LoadOnServiceInitialization": true } ] }
            """);
        var made = 0;
        var catalogue = new ContentCatalogue();
        catalogue.Add("PoolingConfig", config);
        catalogue.Add("Tile", new Template("Tile", () =>
        {
            made++;
            return new Tile();
        }));
        var service = new VelmoraPoolingService(catalogue, this);

        await service.InitializeAsync();
        await service.InitializeAsync();

        Assert.Equal(3, made);
        service.GetPool("Tile").Get();
        Assert.Equal(3, made);
        Assert.Throws<KeyNotFoundException>(() => service.GetPool("Later"));
        File.Delete(config);
    }

    [AvaloniaFact]
    public void A_screens_own_pool_hands_out_hidden_controls_and_takes_all_back()
    {
        var pool = new SceneComponentPool<Tile>(() => new Tile(), defaultCapacity: 1);
        var tiles = new[] { pool.Get(), pool.Get() };
        Assert.All(tiles, tile => Assert.False(tile.IsVisible));
        _screen.Children.AddRange(tiles);
        pool.Release(tiles[0]);
        pool.Release(tiles[0]);

        pool.ReleaseAll();

        Assert.Empty(_screen.Children);
        Assert.Equal(tiles.ToHashSet(), [pool.Get(), pool.Get()]);
        pool.Dispose();
        Assert.All(tiles, tile => Assert.False(tile.IsAlive()));
    }

    Tile Show(SceneObjectPool pool)
    {
        var tile = (Tile)pool.Get();
        tile.Text = "used";
        _screen.Children.Add(tile);
        return tile;
    }

    sealed class Tile : TextBlock, IPoolable
    {
        public ISceneObjectPool? Pool { get; private set; }

        public void SetPool(ISceneObjectPool pool) => Pool = pool;

        public void OnReleaseToPool() => Text = "";
    }
}
