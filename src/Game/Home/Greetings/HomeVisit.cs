using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Home;

/// <summary>The player's stay at home, from its opening until he leaves. Then nothing new begins, and nothing leads him elsewhere.</summary>
public sealed class HomeVisit(PlayerManager player, DynamicFtueService tutorial, CancellationToken left)
{
    public CancellationToken Left => left;

    public bool IsOver => left.IsCancellationRequested;

    /// <summary>The tutorial lies before him.</summary>
    public bool IsNewcomer => !player.GetFtueCompletionStatus();

    /// <summary>Nobody teaches him anything, now or since the game began.</summary>
    public bool IsFreeForNews => !tutorial.IsActive && player.CanShowInAppMessaging();

    /// <summary>Nobody teaches him anything just now.</summary>
    public bool IsFree => !tutorial.IsActive && !IsNewcomer;

    /// <summary>He was told of a maintenance: the day's reward can wait.</summary>
    public bool HasReadNotice { get; set; }
}
