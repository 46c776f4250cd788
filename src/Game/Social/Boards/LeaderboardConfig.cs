using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Social;

/// <summary>How ranks are told, and the words and icons of boards and partner events.</summary>
/// <param name="LeaderboardBrackets">Rising. Up to the first a rank is told exactly; from the last on, or up to a -1, it is none.</param>
/// <param name="RankLocSuffix">By a bracket's upper bound.</param>
public sealed record LeaderboardConfig(
    List<int> LeaderboardBrackets, Dictionary<int, RankSuffixLocalization> RankLocSuffix, string RankTerm, string UnrankTerm,
    Dictionary<ELeaderboardType, LeaderboardLocalization> LocalizationByType, Dictionary<LeaderboardEventType, LeaderboardConfig.EventData> LeaderboardEventData)
{
    /// <param name="LockedDescription">Tells how to join.</param>
    public sealed record EventData(string Title, string Description, string LockedDescription, Sprite Icon);

    public bool IsExact(int rank) => rank <= LeaderboardBrackets[0];

    /// <summary>Nobody counts the last.</summary>
    public bool HasRank(int rank) => rank < LeaderboardBrackets[^1];

    public void SetText(TextBlock text, int rank)
    {
        var bound = LeaderboardBrackets.Zip(LeaderboardBrackets.Skip(1)).FirstOrDefault(bracket => bracket.First <= rank && rank < bracket.Second, (First: 0, Second: -1)).Second;
        if (IsExact(rank)) text.SetTerm(RankTerm, ("PARAM_VALUE", rank), ("0", ""));
        else if (bound == -1) text.SetTerm(UnrankTerm);
        else if (RankLocSuffix.TryGetValue(bound, out var shown)) text.SetTerm(RankTerm, ("PARAM_VALUE", shown.Value), ("0", Terms.Get(shown.Suffix) is { Length: > 0 } suffix ? suffix : " "));
        else text.SetTerm(RankTerm, ("PARAM_VALUE", bound), ("0", ""));
    }

    /// <summary>None, after a line in the log, for an activity that this build doesn't know.</summary>
    public EventData? FindEventData(LeaderboardActiveEvent shown)
    {
        var activity = shown.Event?.ActivityType ?? LeaderboardEventType.None;
        if (!LeaderboardEventData.TryGetValue(activity, out var data)) TinyLog.Error("Cant find event data for {0}", activity);
        return data;
    }
}

public sealed record RankSuffixLocalization(int Value, string Suffix);

public sealed record LeaderboardLocalization(string Title, string Description);
