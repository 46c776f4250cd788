using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>Holds a season's replay, or lets it go on.</summary>
public sealed class SetLeaguePauseStatus : BaseFtueAction
{
    public required bool Pause { get; init; }

    protected override void StartInternal()
    {
        Bus.Publish(new PauseSeasonEvent(Pause));
        Complete();
    }
}
