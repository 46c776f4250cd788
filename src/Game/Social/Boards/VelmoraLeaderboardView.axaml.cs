/*
 * Shows one leaderboard and follows it while the view is open. Opening hides the bars, subscribes
 * to changes and starts Present, which waits for the fetch, fills the places through Fill and lets
 * them come in through PlayIntro. Retry and a renewed board run Present again, so it first clears
 * what an earlier run has left. _userPositions links the steps: Fill adds rows in order, PlayIntro
 * plays them in that order, and Present destroys them. What opening borrows or subscribes ends
 * with CloseCancellationToken, while the album and the sound bank are given back in OnCloseAsync.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Social;

/// <summary>
/// OnClose is called from OnCloseAsync, whichever way the view is closed.
/// </summary>
public sealed record LeaderboardInfo(ELeaderboardType LeaderboardType, Action? OnClose = null);

/// <summary>A leaderboard: the first three on a podium, the others of the best twenty in rows, and the player below them when he isn't one of those.</summary>
public partial class VelmoraLeaderboardView : VelmoraBaseView<LeaderboardInfo>
{
    /// <summary>
    /// The last rank that needs no footer: a player at 20 is expected among the rows, and one at 21
    /// gets the extra row below them.
    /// </summary>
    const int Listed = 20;
    /// <summary>
    /// Seconds before each row, the first included, so the tenth starts after about 0.8 seconds.
    /// </summary>
    const double DelayBetweenAnimations = 0.08;

    /// <summary>Seconds that the sounds of the boards' screens stay ready after them.</summary>
    internal const int LastSounds = 5;

    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly LeaderboardConfig _config = null!;
    [Inject] readonly CollectionBoardService _album = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>In the order of their coming in.</summary>
    readonly List<LeaderboardUserPosition> _userPositions = [];
    LeaderboardInfo _info = null!;
    /// <summary>
    /// The board that is on screen, or null before the first one and after a failed fetch. Follow
    /// compares it with the service's current board to see whether a new one has come.
    /// </summary>
    VelmoraLeaderboard? _board;

    public VelmoraLeaderboardView() => InitializeComponent();

    ELeaderboardType Type => _info.LeaderboardType;

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Close.Click += (_, _) => Leave();
        Retry.Click += (_, _) =>
        {
            Detached.Run(() => _leaderboards.FetchLeaderboard(Type));
            Detached.Run(() => Present(CloseCancellationToken));
        };
    }

    protected override Task OnInitializeAsync(LeaderboardInfo info, CancellationToken token)
    {
        _info = info;
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        // Undone in OnCloseAsync. Keep the two together, or the album's board stays without
        // interaction after the view.
        _album.SetBoardInteractable(false);
        // Borrow's result is disposed when the close token is cancelled, so the bar returns
        // without a line in OnCloseAsync. The same holds for the tab bar.
        _bars.TopBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        _bars.TabBarVisibility.Borrow(false).RegisterTo(CloseCancellationToken);
        // The property gives its current state on subscribing. Skip(1) drops that one; without it
        // the view would leave as soon as it opened. A later change of state closes it.
        _states.CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Leave()).RegisterTo(CloseCancellationToken);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SOCIAL);
        if (_config.LocalizationByType.TryGetValue(Type, out var words))
        {
            Title.SetTerm(words.Title);
            Description.SetTerm(words.Description);
        }
        _bus.Subscribe<RenewedEvent>(_ => Follow()).RegisterTo(CloseCancellationToken);
        Detached.Run(() => Present(CloseCancellationToken));
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _album.SetBoardInteractable(true);
        _info.OnClose?.Invoke();
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SOCIAL, LastSounds);
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>A new week has a new board.</summary>
    void Follow()
    {
        // With no board shown there is nothing to replace: a first Present is still waiting, or
        // the missing message offers Retry.
        if (_board != null && _board != _leaderboards.Leaderboards.GetValueOrDefault(Type)) Detached.Run(() => Present(CloseCancellationToken));
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    async Task Present(CancellationToken token)
    {
        // Rows of an earlier run go before the first wait, so old places don't stand beside the
        // loading sign or mix with the new ones.
        _userPositions.ForEach(row => row.Destroy());
        _userPositions.Clear();
        Timer.IsVisible = Footer.IsVisible = Light.IsVisible = Empty.IsVisible = Missing.IsVisible = false;
        // the line may have been down when home asked
        if (!_leaderboards.IsFetching(Type) && !_leaderboards.Leaderboards.ContainsKey(Type)) Detached.Run(() => _leaderboards.FetchLeaderboard(Type));
        // The assignment is also the condition: the loading sign shows just when there is
        // something to wait for. Closing the view cancels the wait through the token.
        if (Loading.IsVisible = _leaderboards.IsFetching(Type)) await _frames.Until(() => !_leaderboards.IsFetching(Type), token);
        Loading.IsVisible = false;
        _board = _leaderboards.Leaderboards.GetValueOrDefault(Type);
        // A board without the player's own position counts as missing too, since the footer, the
        // arrows and the analytics need it.
        if (_board is not { UserPosition: { } own } board)
        {
            TinyLog.Error("Cant find leaderboard type {0}", Type);
            Missing.IsVisible = true;
            return;
        }
        // Read before UpdateLeaderboardRank stores the new rank below. In the other order the rank
        // could be compared with itself, and the arrows would not show.
        var lastRank = _leaderboards.LeaderboardsLastRank.GetValueOrDefault(Type, LeaderboardService.NoRank);
        Fill(board, own, lastRank);
        Detached.Run(() => _leaderboards.UpdateLeaderboardRank(Type, own.Rank));
        _bus.Publish(new LeaderboardViewedAnalyticEvent($"{Type}", $"{own.Rank}", $"{lastRank}", $"{own.Score}", ScoreOf(1), ScoreOf(2), ScoreOf(3)));
        await PlayIntro(token);

        // A rank that nobody holds is reported as 0. When several share a rank, the last of them
        // in the list gives the score.
        string ScoreOf(int rank) => $"{board.Top20.FindLast(position => position.Rank == rank)?.Score ?? 0}";
    }

    void Fill(VelmoraLeaderboard board, UserPosition own, int lastRank)
    {
        if (board.EndTime is { } end) Timer.Init(end);
        // A blacklisted player is treated as having no rank here, so his real rank neither marks a
        // row nor opens the footer.
        var myRank = own.IsBlacklisted ? LeaderboardService.NoRank : own.Rank;
        _sounds.Post(myRank > 1 ? "AUE_UI_COLLECTIONBOARD_LEADERBOARD_TOP10" : "AUE_UI_COLLECTIONBOARD_LEADERBOARD_1STPLACE");
        // Index is rank minus one: rank 2 takes Rank2, while rank 4 asks for index 3, finds
        // nothing and falls to Container. Entries with a rank of zero or less are left out, and
        // players who share a podium rank land in the same panel.
        Panel[] podium = [Rank1, Rank2, Rank3];
        foreach (var position in board.Top20.Where(position => position.Rank > 0).OrderBy(position => position.Rank))
            Add(position, podium.ElementAtOrDefault(position.Rank - 1) ?? Container, position.Rank == myRank);
        if (Footer.IsVisible = myRank > Listed) Add(own, UserProgressionContainer, isUser: true);
        (Light.IsVisible, Empty.IsVisible) = (true, board.Top20.Count == 0);
        // Looks through Container alone, so a player on the podium or in the footer moves no list.
        // Otherwise the list jumps to his row, by its index among the children.
        if (Container.Children.ToList().FindIndex(row => row.Classes.Contains("MyPlayer")) is >= 0 and var mine) List.SetImmediateFocus(mine);

        void Add(UserPosition position, Panel place, bool isUser)
        {
            // The podium class and the content are set before the row enters its panel. Adding it
            // to _userPositions gives it its turn in PlayIntro, so the order of the calls to Add
            // is the order of the animation.
            var row = _instantiator.Instantiate<LeaderboardUserPosition>();
            row.Classes.Set("podium", podium.Contains(place));
            row.Init(position, isUser, lastRank);
            place.Children.Add(row);
            _userPositions.Add(row);
        }
    }

    /// <summary>
    /// Walks over a copy, because another Present may clear _userPositions during a delay and a
    /// changed list would break the loop. Rows destroyed meanwhile are passed over by the IsAlive
    /// check, and Play runs detached so that the animations overlap.
    /// </summary>
    async Task PlayIntro(CancellationToken token)
    {
        // a new week may take their place meanwhile
        foreach (var row in _userPositions.ToList())
        {
            await _frames.Delay(DelayBetweenAnimations, token);
            if (row.IsAlive()) Detached.Run(row.Play);
        }
    }
}
