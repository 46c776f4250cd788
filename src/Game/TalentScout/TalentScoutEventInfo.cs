using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.TalentScout;

/// <summary>The scout's event that runs, or comes next. Its times are universal.</summary>
public sealed record TalentScoutEventInfo(string EventId, bool IsActive, DateTime StartDateTime, DateTime? EndDateTime)
{
    /// <summary>The screen wears its colours.</summary>
    public bool IsSpecial => IsActive && EventId.Contains(GameConstants.TalentScout.SPECIAL_EVENT_ID, StringComparison.OrdinalIgnoreCase);

    /// <param name="events">Without a list there is a stand-in that is about to begin, so that the server is asked again.</param>
    public static TalentScoutEventInfo? Current(IReadOnlyList<TalentScoutEvent>? events, DateTime now)
    {
        if (events == null) return new(GameConstants.TalentScout.SPECIAL_EVENT_ID, IsActive: false, now.AddSeconds(20), now.AddSeconds(140));
        var all = events.Select(one => new TalentScoutEventInfo(one.Id, one.IsActive, one.StartDateTime.ToUniversalTime(), one.EndDateTime?.ToUniversalTime())).ToList();
        return all.Find(one => one.IsActive) ?? all.Where(one => one.StartDateTime > now).MinBy(one => one.StartDateTime);
    }
}
