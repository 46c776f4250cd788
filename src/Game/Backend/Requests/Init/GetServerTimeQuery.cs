namespace Velmora.Game.Backend;

/// <summary>The server's clock, in UTC.</summary>
public sealed class GetServerTimeQuery() : BackendQuery<DateTime?>("init.serverTime", "query Init { init { serverTime } }")
{
    public override bool IsPersonal => false;
}
