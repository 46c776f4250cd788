using System.ComponentModel;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.DevTools;

/// <summary>What developers can change about a division match.</summary>
public sealed class MatchCheats
{
    public enum EGameType
    {
        FullTest = 0,
        Win = 1,
        Lose = 2,
        Draw = 3,
        Custom = 4,
    }

    const int HighestIntensity = 4;

    static readonly List<MockMoment> CustomEvents = [];

    public static bool OverrideMatchInteractionsEnabled { get; set; }
    public static bool MatchInteractionsEnabled { get; set; }
    public static bool UseRandomTraitsEnabled { get; set; }
    public static bool UsePlaceholderNarrative { get; set; }

    /// <summary>The screen shows the moments of <see cref="GameType"/>. What the match pays is still the server's word.</summary>
    [Category("Custom Match")]
    public static bool UseMockMatchData { get; set; }

    [Category("Custom Match")]
    public static EGameType GameType { get; set; }

    /// <summary>Above 0 the player's side presses, below the opponent's.</summary>
    [Category("Custom Events")]
    public int Intensity { get; set => field = Math.Clamp(value, -HighestIntensity, HighestIntensity); }

    [Category("Custom Events")]
    public MatchEventType MatchEventType { get; set; }

    [Category("Custom Events")]
    public bool IsHome { get; set; }

    [Category("Match")]
    public bool OverrideMatchInteractions { get => OverrideMatchInteractionsEnabled; set => OverrideMatchInteractionsEnabled = value; }

    [Category("Match")]
    public bool SetMatchInteractionsEnabled { get => MatchInteractionsEnabled; set => MatchInteractionsEnabled = value; }

    [Category("Match")]
    public bool SetUseRandomTraitsEnabled { get => UseRandomTraitsEnabled; set => UseRandomTraitsEnabled = value; }

    [Category("Match")]
    public bool SetUsePlaceholderNarrative { get => UsePlaceholderNarrative; set => UsePlaceholderNarrative = value; }

    /// <summary>The first half ends by itself: before a SecondHalfStart, or else after the last event.</summary>
    [Category("Custom Events")]
    public void AddEvent()
    {
        if (MatchEventType != MatchEventType.FirstHalfEnd) CustomEvents.Add(new(MatchEventType, IsHome, Intensity));
    }

    [Category("Custom Events")]
    public void ClearCustomEvents() => CustomEvents.Clear();

    /// <summary>None while matches are real. Custom events serve one match.</summary>
    public MockMatch? TakeMockMatch()
    {
        if (!UseMockMatchData) return null;
        if (GameType != EGameType.Custom) return MockMatch.Of(GameType);
        var match = new MockMatch([.. CustomEvents]);
        ClearCustomEvents();
        return match;
    }
}
