namespace Velmora.Engine;

/// <summary>Points at an asset of the content catalogue. An empty key points at nothing.</summary>
public readonly record struct AssetReference(string? RuntimeKey)
{
    public bool RuntimeKeyIsValid => !string.IsNullOrEmpty(RuntimeKey);

    public override string ToString() => RuntimeKey ?? "";

    public static implicit operator AssetReference(string key) => new(key);
}
