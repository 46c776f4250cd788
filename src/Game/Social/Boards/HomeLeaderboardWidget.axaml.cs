/*
 * Fills the home tile from the weekly board that LeaderboardService already holds; it requests
 * nothing itself. UpdateWidget runs on Init, and again as the callback handed to the board's view.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Social;

/// <summary>Leads to the week's leaderboard, and tells the player's rank on it.</summary>
public partial class HomeLeaderboardWidget : HomeWidget
{
    public const ELeaderboardType Type = ELeaderboardType.WEEKLY_LEAGUE_POINTS;

    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly LeaderboardConfig _config = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;

    public HomeLeaderboardWidget()
    {
        InitializeComponent();
        WeeklyBoard.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.Leaderboard, new LeaderboardInfo(Type, UpdateWidget)));
    }

    public override void Init()
    {
        base.Init();
        UpdateWidget();
    }

    void UpdateWidget()
    {
        // The view's callback can come when the tile is already gone. During a fetch the tile
        // keeps what it shows, rather than logging a board that may just not be there yet.
        if (!this.IsAlive() || _leaderboards.IsFetching(Type)) return;
        if (_leaderboards.Leaderboards.GetValueOrDefault(Type) is not { UserPosition: { } own } board)
        {
            TinyLog.Error("Cant find leaderboard type {0}", Type);
            return;
        }
        _config.SetText(Rank, own.Rank);
        // Without words for this type the title stays as it was.
        if (_config.LocalizationByType.TryGetValue(Type, out var words)) Tile.Title = Terms.Get(words.Title);
        // A board without an end time hides the timer below.
        Timer.Init(board.EndTime);
        (Timer.IsVisible, Crest.Source) = (board.EndTime != null, _player.ClubCrest);
    }
}
