using Velmora.Game.App;

namespace Velmora.Game.MatchScreens;

/// <summary>Lies over the squad screen while it presents the player's eleven and then the opponent's, and leads on.</summary>
public partial class HomeSquadView : PreMatchView
{
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public HomeSquadView() => InitializeComponent();

    public bool IsHome { get; private set; } = true;

    public void Present(bool isHome)
    {
        IsHome = isHome;
        Label.SetTerm(isHome ? "Common/Next" : "MatchFeedMenu/FirstHalfStart");
        _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_SHOWSQUAD_CARDS");
        if (isHome) _sounds.Post("AUE_PREMATCH_ANIMATEDSEQUENCE_SHOWSQUAD_CHEERING");
    }

    protected override void OnInjected() => Next.Click += (_, _) => Hurry();

    protected override void Hurry() => _bus.Publish(new PreMatchNextEvent(IsHome ? PreMatchSubState.HomeSquad : PreMatchSubState.AwaySquad));
}
