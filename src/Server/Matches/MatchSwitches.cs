using Velmora.Server.Matches.Engine;

namespace Velmora.Server.Matches;

/// <summary>Lets tests arrange a match and spoil its socket. No request reaches these.</summary>
public sealed class MatchSwitches
{
    (string Frame, bool ForGood)? _cut;

    /// <summary>Just this happens in the half, in every match from now on. Null leaves it to the dice.</summary>
    public Cue[]? FirstHalf { get; set; }

    /// <inheritdoc cref="FirstHalf"/>
    public Cue[]? SecondHalf { get; set; }

    /// <summary>So many polls find no opponent yet.</summary>
    public int EmptyPolls { get; set; }

    /// <summary>No socket opens.</summary>
    public bool Unreachable { get; set; }

    /// <summary>The dice injure nobody.</summary>
    public bool SparesCards { get; set; }

    public StreamEnding SeasonStream { get; set; }

    internal event Action? Cutting;

    /// <summary>Ends all open sockets now, with a close code that isn't the normal one.</summary>
    public void Cut(bool forGood = false)
    {
        Unreachable |= forGood;
        Cutting?.Invoke();
    }

    /// <summary>Cuts once, in place of the next frame with this name: "Goal", "FirstHalfEnd", "HalftimeStarted", "MatchEnd" and so on.</summary>
    public void CutBefore(string frame, bool forGood = false) => _cut = (frame, forGood);

    internal bool CutsBefore(Frame frame)
    {
        if (_cut is not { } cut || cut.Frame != frame.Name)
            return false;
        _cut = null;
        Unreachable |= cut.ForGood;
        return true;
    }
}
