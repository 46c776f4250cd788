/*
 * Hears one finished league story, then nothing until armed again.
 */
namespace Velmora.Game.Tutorial;

public sealed class LeagueOnboardingFinishedTrigger : FtuePromptTrigger<LeagueOnboardingFinishedEvent>
{
    protected override bool HearsOnce => true;
}
