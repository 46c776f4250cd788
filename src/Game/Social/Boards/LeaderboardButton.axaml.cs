/*
 * Shows or hides itself by the player's experiments and sets its dot from LeaderboardService, on
 * Init and at each LeaderboardNewsEvent.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Social;

/// <summary>Has a dot while the player's rank is another than he last saw. Its owner opens the board.</summary>
public partial class LeaderboardButton : Button, IInjected
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly Bus _bus = null!;

    public LeaderboardButton() => InitializeComponent();

    public ELeaderboardType LeaderboardType { get; set; } = ELeaderboardType.WEEKLY_LEAGUE_POINTS;

    /// <summary>
    /// Avalonia finds styles by this key; without it the subclass wouldn't get Button's theme.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(Button);

    public void OnInjected() => _bus.Subscribe<LeaderboardNewsEvent>(_ => Init()).RegisterTo(this.LifetimeToken());

    public void Init()
    {
        IsVisible = _player.Experiments.LeaderboardEnabled;
        // The stored value is true once the rank is known. Without an entry the dot stays as it
        // is.
        if (_leaderboards.LeaderboardShowNotification.TryGetValue(LeaderboardType, out var isKnown)) Notification.IsVisible = !isKnown;
    }
}
