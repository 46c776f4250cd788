namespace Velmora.Game.Framework;

/// <summary>The pools that the game builds when it starts.</summary>
public sealed record VelmoraPoolingConfig(IReadOnlyList<PoolGroupConfig> PoolGroupConfigs);

/// <summary>The pool of one template, known under the template's key.</summary>
public sealed record PoolGroupConfig
{
    public AssetReference AssetReference { get; init; }
    public bool LoadOnServiceInitialization { get; init; }

    /// <summary>How many objects are made ahead when <see cref="Prefill"/> is set.</summary>
    public int InitialCapacity { get; init; } = 10;

    public bool Prefill { get; init; }

    /// <summary>The most objects that wait in the pool.</summary>
    public int MaxSize { get; init; } = 100;
}
