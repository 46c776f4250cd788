namespace Velmora.Engine;

/// <summary>What happens so many seconds after an effect has begun.</summary>
public sealed record ParticleSystemAction(double Time, Action Action);
