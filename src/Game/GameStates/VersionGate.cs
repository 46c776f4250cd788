using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.GameStates;

/// <summary>Nobody plays before the server has said that this build may.</summary>
public sealed class VersionGate(QueryManager queries)
{
    /// <summary>False while the last check has no answer, or the answer was no.</summary>
    public bool IsPassed { get; private set; }

    public bool MustUpdate { get; private set; }

    public async Task Check()
    {
        var version = (await queries.Send(new CheckForceUpdateQuery())).Data;
        if (version == null) TinyLog.Error("The server didn't say whether this version may play");
        IsPassed = version is { MustUpdate: false };
        MustUpdate = version is { MustUpdate: true };
    }
}
