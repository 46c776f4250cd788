namespace Velmora.Game.Backend;

/// <summary>A trait that counts several times in a league's tier.</summary>
public sealed record BoostedTrait(int TraitId, int EffetMultiplier);
