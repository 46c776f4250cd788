using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

public sealed class RevealTraitStartedTrigger : FtuePromptTrigger<TraitRevealStarted>
{
    protected override bool HearsOnce => true;
}
