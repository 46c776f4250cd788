using Velmora.Game.Daily;
using Velmora.Game.DevTools;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The player's club, a moment of search, and the club that was found.</summary>
public partial class MatchMakingView : PreMatchView
{
    static readonly TimeSpan Search = TimeSpan.FromSeconds(1.5);

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ShortMatchService _match = null!;
    [Inject] readonly ClubProgressionService _progression = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    bool _isDone;

    public MatchMakingView() => InitializeComponent();

    protected override void OnInjected() => Next.Click += (_, _) => OnNextClicked();

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        ShowPlayer();
        Other.ShowSearch();
        await base.OnOpenAsync(token);
        Scene.Classes.Add("in");
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_MATCHMAKING_START");
        Detached.Run(() => Animator.PlayAsync("search", Search, (Search, OnRevealed), (Search, () => EngineLog.Log("OnAnimFinished "))));
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_MATCHMAKING_STOP");
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void Hurry()
    {
        if (Next.IsVisible) OnNextClicked();
        else base.Hurry();
    }

    void ShowPlayer()
    {
        var ranking = _player.GetUserGlobalRanking();
        Own.ShowClub(new(_player.ClubCrest, _progression.UserClubProgression?.Level ?? 1, _player.GetUserClub()?.Name));
        Own.ShowOwner(
            new(_player.PlayerProfilePicture, _match.ShortMatchData.InstantMatchDetails.PlayerUsername),
            ranking?.Division, _player.GetTierName(ranking?.Division, ranking?.TierId ?? 0));
    }

    void OnRevealed()
    {
        var details = _match.ShortMatchData.InstantMatchDetails;
        var opponent = _player.GetOpponentSquad();
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_MATCHMAKING_STOP");
        Own.ShowTitle(_match.IsPlayerHome);
        Other.ShowTitle(!_match.IsPlayerHome);
        Other.ShowOwner(new(opponent?.Profile, details.OpponentUsername), details.OpponentDivision, _player.GetTierName(details.OpponentDivision, details.OpponentTierId));
        Found.Classes.Add("in");
        Next.IsVisible = true;
        if (opponent?.SquadClubInfo is not { } club)
        {
            TinyLog.Error("Opponent's club info is null! " + opponent?.Id);
            Other.ShowNoClub();
            return;
        }
        Other.ShowClub(new(opponent.ClubCrest, Level: 1, club.Name));
        _sounds.Post("AUE_UI_NOTIFICATION_MATCHMAKING_OPPONENTFOUND");
        _sounds.Post("AUE_ENV_MATCH_CROWD_PREMATCH");
    }

    void OnNextClicked()
    {
        if (_isDone) return;
        _isDone = true;
        EngineLog.Log("OnNextClicked ");
        if (AdminPanel.IsEnabled) _match.ApplyMockMatchData();
        _bus.Publish(new PreMatchNextEvent(PreMatchSubState.Profile));
    }
}
