namespace Velmora.Server.Matches;

/// <summary>How a match's XP was shared out. Base and highlights add up to what the cards earned.</summary>
public sealed record XpReport(int Base, XpHighlight[] Highlights, CardXp[] Cards);

public sealed record XpHighlight(string Name, int Amount);

/// <param name="Xp">With the earnings in it.</param>
public sealed record CardXp(string Card, int Level, int Xp, int Earned, bool Star);
