using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>The server's help page, and the messages that wait there. The desk knows the player by his token, from his sign-in to his sign-out.</summary>
public sealed class SupportDesk : IDisposable
{
    readonly QueryManager _queries;
    readonly BackEndEndpointConfig _endpoints;
    readonly DesktopService _desktop;
    readonly SupportSdkEventsListener _listener;
    readonly IDisposable _hearing;

    /// <summary>Rises when a count that is on its way would no longer be true.</summary>
    int _round;

    public SupportDesk(QueryManager queries, BackEndEndpointConfig endpoints, DesktopService desktop, SupportSdkEventsListener listener, Bus bus)
    {
        (_queries, _endpoints, _desktop, _listener) = (queries, endpoints, desktop, listener);
        _hearing = bus.Subscribe<LogOutEvent>(_ => Clear());
    }

    /// <summary>Without an answer the last count stays.</summary>
    public async Task RequestUnreadMessageCount()
    {
        var asked = (_round, _queries.Session);
        var answer = await _queries.Send(new GetUnreadSupportMessagesQuery());
        if (answer.Data is not { } count || asked != (_round, _queries.Session)) return;
        if (count > 0) _listener.ReportUnread(count);
        else _listener.ReportOpened();
    }

    /// <summary>When the server gives no address of the player's own, he gets the page that everybody gets. The next count tells whether he has really read.</summary>
    public async Task ShowFaqs()
    {
        var own = (await _queries.Send(new GetHelpUrlQuery())).Data;
        if (own != null) Clear();
        await _desktop.OpenExternalUrl(own ?? _endpoints.Current.PlatformUrl + "help");
    }

    public void Dispose() => _hearing.Dispose();

    void Clear()
    {
        _round++;
        _listener.ReportOpened();
    }
}
