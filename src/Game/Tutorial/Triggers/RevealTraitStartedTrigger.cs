using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>A trait that comes out before the guide speaks of traits leaves her line to the next one.</summary>
public sealed class RevealTraitStartedTrigger : FtuePromptTrigger<TraitRevealStarted>;
