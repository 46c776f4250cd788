using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.Social;

namespace Velmora.Game.Home;

/// <summary>Leads to what friends bring, and tells of an invitation that the player has taken.</summary>
public partial class MainMenuFriendsReferralPanel : UserControl, IDisposable
{
    [Inject] readonly IGameStateService _states = null!;

    TaskCompletionSource? _closed;

    public MainMenuFriendsReferralPanel()
    {
        InitializeComponent();
        Friends.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(EGameState.FriendsReferralReward));
    }

    /// <summary>It lies over the whole screen, so the screen holds it.</summary>
    public FriendsReferralToast Toast { get; set; } = null!;

    /// <summary>Ends when the toast is closed or goes with the screen. A second one takes its place, and both end together.</summary>
    public Task ShowFriendsReferralToast(AcceptInvitationInfo info)
    {
        if (_closed is not { Task.IsCompleted: false }) _closed = new();
        Toast.Show(info, () => _closed.TrySetResult());
        return _closed.Task;
    }

    public void Dispose() => _closed?.TrySetResult();
}
