namespace Velmora.Server.Matches.Engine;

/// <summary>A moment that must happen; the engine finds the minute and the cards for it.</summary>
/// <param name="Home">The side that shoots, is booked or is hurt. So the other side's keeper makes a save.</param>
public sealed record Cue(MomentKind Kind, bool Home = true);
