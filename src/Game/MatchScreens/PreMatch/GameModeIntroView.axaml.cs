using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The player's division, shown while the server looks for an opponent.</summary>
public partial class GameModeIntroView : PreMatchView
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public GameModeIntroView() => InitializeComponent();

    /// <summary>Ends when there was time to read it.</summary>
    public Task Seen { get; private set; } = Task.CompletedTask;

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        var ranking = _player.GetUserGlobalRanking();
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        MatchNumber.IsVisible = _tutorial.IsStarted;
        MatchNumber.SetTerm("MatchFeedMenu/MatchNumber", ("PARAM_VALUE", 1));
        DivisionName.Text = _player.GetTierName(ranking?.Division, ranking?.TierId ?? 0);
        DivisionCrest.Source = DivisionsCrestLibrary.GetCrestSprite(ranking?.Division);
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        await base.OnOpenAsync(token);
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_START");
        Scene.Classes.Add("in");
        Seen = Animator.PlayAsync("intro", Durations.Feast);
    }
}
