namespace Velmora.Game.Home;

/// <param name="Title">A term.</param>
/// <param name="Desc">A term.</param>
/// <param name="SmallIconPath">The name of an icon of the desktop.</param>
/// <param name="CustomData">A link.</param>
public sealed record LocalNotificationInfo(string Title, string Desc, string SmallIconPath, string LargeIconPath, string CustomData);

public sealed record LocalNotificationsConfig(LocalNotificationInfo H12Inactive, LocalNotificationInfo H24Inactive);
