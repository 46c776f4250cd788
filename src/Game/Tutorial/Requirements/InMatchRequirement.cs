/*
 * Keeps a flag that match events on the bus set and clear, so a match begun before Initialize
 * isn't noticed.
 */
using Velmora.Game.Matches;

namespace Velmora.Game.Tutorial;

/// <summary>It listens as long as the game runs.</summary>
public sealed class InMatchRequirement : FtueRequirement
{
    [Inject] readonly Bus _bus = null!;

    bool _isInMatch;

    public override void Initialize()
    {
        _bus.Subscribe<MatchStartedEvent>(_ => _isInMatch = true);
        _bus.Subscribe<MatchCompletedEvent>(_ => _isInMatch = false);
    }

    public override bool IsMet() => _isInMatch;
}
