using Velmora.Game.Leagues;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>Its marker is stored at its start: the server may have let the player climb although no answer came.</summary>
public sealed class WaitForTierUpgrade : WaitForDeed<FtueTierUpgradeEvent>
{
    [Inject] readonly FtueMarkers _markers = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;

    protected override void StartInternal()
    {
        if (SaveGuidWhenCompleted) _markers.Store(Guid);
        base.StartInternal();
    }

    protected override void Hear(FtueTierUpgradeEvent climb)
    {
        if (climb.Success)
        {
            Complete();
            return;
        }
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));
        Fail();
    }
}
