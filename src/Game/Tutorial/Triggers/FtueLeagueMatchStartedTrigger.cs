using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>The first match waits until its step is over.</summary>
public sealed class FtueLeagueMatchStartedTrigger : FtuePromptTrigger<FtueLeagueMatchStartedPromptEvent>
{
    protected override void OnActionCompleted()
    {
        Bus.Publish(new FtueLeagueMatchStoryEndedEvent());
        base.OnActionCompleted();
    }
}
