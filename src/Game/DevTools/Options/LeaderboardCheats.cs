using System.ComponentModel;
using Velmora.Game.Backend;

namespace Velmora.Game.DevTools;

public sealed class LeaderboardCheats(QueryManager queries)
{
    /// <summary>With none, the event starts whose turn it is.</summary>
    [Category("Social Event")]
    public LeaderboardEventType Type { get; set; }

    [Category("Social Event")]
    public async Task ChangeEvent()
    {
        await queries.Send(new StartNewLeaderboardEventCheatQuery(Type));
        AdminPanel.ClosePanel();
    }
}
