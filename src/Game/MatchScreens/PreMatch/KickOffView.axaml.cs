using Velmora.Game.Daily;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.MatchScreens;

/// <summary>The player's crest in the floodlight, and the whistle.</summary>
public partial class KickOffView : PreMatchView
{
    static readonly TimeSpan CrestLands = TimeSpan.FromSeconds(0.25);
    static readonly TimeSpan WhistleBlows = TimeSpan.FromSeconds(1.1);
    static readonly TimeSpan Length = TimeSpan.FromSeconds(2.3);

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ClubProgressionService _progression = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public KickOffView() => InitializeComponent();

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        ClubName.Text = _player.GetUserClub()?.Name ?? "";
        Crest.Initialize(new(_player.ClubCrest, _progression.UserClubProgression?.Level ?? 1));
        await base.OnOpenAsync(token);
        Scene.Classes.Add("in");
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_PREKICKOFF");
        Detached.Run(() => Animator.PlayAsync("kickOff", Length,
            (CrestLands, () => _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_CONTESTANCREST_APPEAR")),
            (WhistleBlows, BlowWhistle),
            (Length, () => _bus.Publish(new OnPreMatchFinishedEvent()))));
    }

    void BlowWhistle()
    {
        Whistle.Classes.Add("in");
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_WHISTLEAPPEAR");
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_KICKOFF_WHISTLE");
    }
}
