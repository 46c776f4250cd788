using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The tactical traits that a roster brings out.</summary>
public sealed class Traits
{
    public List<Trait> ActiveTraits { get; set; } = [];
}

public sealed class Trait
{
    public int Id { get; set; }
    public TraitActivationFactor ActivationFactors { get; set; } = new();
}

/// <summary>The footballers whose presence activates a trait.</summary>
public sealed class TraitActivationFactor
{
    public List<string> FootballerIds { get; set; } = [];
}

public sealed class DiscoveredTrait
{
    [JsonProperty("traitId")]
    public int Id { get; set; }

    public DateTime DiscoveredOn { get; set; }
}
