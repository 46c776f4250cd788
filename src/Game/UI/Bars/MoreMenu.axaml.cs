/*
 * Leads to the screens of the menu in two ways: a button tagged with a game state is passed on
 * through StateChosen, which TabBarView turns into a change of state, while leaderboard, profile
 * and chat open from handlers of their own. TabBarView also opens the menu through IsOpen, and
 * closes it whenever the tab bar's visibility is written.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Social;

namespace Velmora.Game.UI;

/// <summary>The screens for which there is no tab. Any entry closes the menu, and so does a press beside them.</summary>
public partial class MoreMenu : UserControl, IInjected
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly NetworkSettings _network = null!;
    [Inject] readonly DesktopService _desktop = null!;

    public MoreMenu()
    {
        InitializeComponent();
        // Click bubbles up from the buttons, so this one handler serves entries of both kinds.
        AddHandler(Button.ClickEvent, (_, press) =>
        {
            IsOpen = false;
            if (press.Source is Button { Tag: EGameState state }) StateChosen?.Invoke(state);
        });
    }

    /// <summary>An entry with a game state in its <c>Tag</c> was pressed.</summary>
    public event Action<EGameState>? StateChosen;

    public ELeaderboardType LeaderboardType { get; set; } = ELeaderboardType.WEEKLY_LEAGUE_POINTS;

    public bool IsOpen
    {
        get => IsVisible;
        set
        {
            // Read anew at each opening, so a feature unlocked since the last one appears.
            if (value) (Leaderboard.IsVisible, Ladder.IsVisible) = (_player.Experiments.LeaderboardEnabled, _player.IsFeatureUnlocked(EFeature.VERSUS));
            IsVisible = value;
            Classes.Set("open", value);
        }
    }

    public void OnInjected()
    {
        Leaderboard.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.Leaderboard, new LeaderboardInfo(LeaderboardType)));
        Profile.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(_player.GetUserDetails()!.CoreId, CanEditProfile: true)));
        // Hiding the entry without an address is what allows the handler below to use it
        // unchecked.
        Chat.IsVisible = !string.IsNullOrEmpty(_network.ChatServerUrl);
        Chat.Click += (_, _) => Detached.Run(() => _desktop.OpenExternalUrl(_network.ChatServerUrl!));
    }
}
