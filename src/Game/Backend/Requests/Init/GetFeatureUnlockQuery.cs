namespace Velmora.Game.Backend;

/// <summary>Which features the player has unlocked, and what the others ask for.</summary>
public sealed class GetFeatureUnlockQuery() : BackendQuery<FeatureUnlocks>(
    "init.featureUnlocks", "query Init { init { featureUnlocks { unlockedFeatures unlockRequirements { feature values { kind value } } } } }");

public sealed class FeatureUnlocks
{
    public List<EFeature> UnlockedFeatures { get; set; } = [];
    public List<FeatureUnlockRequirement> UnlockRequirements { get; set; } = [];
}

public sealed class FeatureUnlockRequirement
{
    public EFeature Feature { get; set; }
    public List<FeatureUnlockValue> Values { get; set; } = [];
}

/// <summary>A kind of requirement ("CLUB_LEVEL") and how much of it.</summary>
public sealed record FeatureUnlockValue(string Kind, int Value);

public enum EFeature
{
    None = 0,
    TALENT_SCOUT = 1,
    VERSUS = 2,
}
