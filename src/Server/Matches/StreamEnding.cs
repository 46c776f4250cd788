namespace Velmora.Server.Matches;

/// <summary>How tests let the stream of a season's match end.</summary>
public enum StreamEnding
{
    Whole,

    /// <summary>With a close code that isn't the normal one.</summary>
    Broken,

    /// <summary>Normally, but before its last frame.</summary>
    ClosedEarly,

    /// <summary>All is told, and the socket stays open.</summary>
    LeftOpen,

    /// <summary>The last frame never comes, and the socket stays open.</summary>
    Stalled,

    /// <summary>The call for the socket gets no answer.</summary>
    NeverOpened,
}
