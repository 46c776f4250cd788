namespace Velmora.Game.Home;

/// <summary>There is no support desk yet: nobody reports a message.</summary>
public sealed class SupportSdkEventsListener
{
    public event Action? OnMessageUnread;
    public event Action? OnMessageOpened;

    public int MessageUnreadCount { get; private set; }

    public void ReportUnread(int count)
    {
        MessageUnreadCount = count;
        if (count > 0) OnMessageUnread?.Invoke();
    }

    public void ReportOpened() => OnMessageOpened?.Invoke();
}
