/*
 * Publishes the pause or its end and completes at once, so a pause outlasts the action itself.
 */
using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>Holds a season's replay, or lets it go on.</summary>
public sealed class SetLeaguePauseStatus : BaseFtueAction
{
    bool _hasPaused;

    public required bool Pause { get; init; }

    public override void OnStepBrokenOff()
    {
        // Only a pause that this action has set is lifted when the step breaks off.
        if (_hasPaused) Bus.Publish(new PauseSeasonEvent(false));
        _hasPaused = false;
    }

    protected override void StartInternal()
    {
        _hasPaused = Pause;
        Bus.Publish(new PauseSeasonEvent(Pause));
        Complete();
    }
}
