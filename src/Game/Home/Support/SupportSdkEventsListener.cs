namespace Velmora.Game.Home;

/// <summary>What the screens know of the support desk.</summary>
public sealed class SupportSdkEventsListener
{
    /// <summary>At least one message waits.</summary>
    public event Action? OnMessageUnread;

    /// <summary>The player has the messages before him.</summary>
    public event Action? OnMessageOpened;

    public int MessageUnreadCount { get; private set; }

    public void ReportUnread(int count)
    {
        MessageUnreadCount = count;
        if (count > 0) OnMessageUnread?.Invoke();
    }

    public void ReportOpened()
    {
        MessageUnreadCount = 0;
        OnMessageOpened?.Invoke();
    }
}
