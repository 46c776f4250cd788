using Velmora.Server.Storage;

namespace Velmora.Server.Events;

sealed class EventTables : ITables
{
    public string Name => "events";

    public string[] Steps =>
    [
        "create table versus_points (week integer not null, player text, side integer not null, points integer not null, unique (week, player))",
    ];

    /// <summary>His points stay with his side, so that no result changes afterwards.</summary>
    public string Forget => "update versus_points set player = null where player = $player";
}
