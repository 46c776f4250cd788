namespace Velmora.Game.MatchScreens;

/// <param name="BackgroundDatabase">The seeds of the stadiums that suit a mood.</param>
public sealed record ShortmatchConfig(IReadOnlyDictionary<Mood, string[]> BackgroundDatabase);
