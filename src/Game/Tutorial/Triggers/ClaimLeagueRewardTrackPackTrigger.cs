/*
 * Stops listening at its first prompt, even if the step can't start then.
 */
namespace Velmora.Game.Tutorial;

public readonly record struct ClaimLeagueRewardTrackPackEvent;

public sealed class ClaimLeagueRewardTrackPackTrigger : FtuePromptTrigger<ClaimLeagueRewardTrackPackEvent>
{
    protected override bool HearsOnce => true;
}
