namespace Velmora.Game;

/// <summary>All that a signed-in player does happens inside this state. It brings the two bars, which stay from then on.</summary>
public sealed class HomeGameState : VelmoraGameState
{
    IViewService<EViewKey, EViewLayer> _views = null!;
    SoundPlayer _sounds = null!;

    public void Inject(IViewService<EViewKey, EViewLayer> views, SoundPlayer sounds)
    {
        _views = views;
        _sounds = sounds;
    }

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SPLASHSCREEN, 3);
        return Task.WhenAll(_views.ShowViewAsync(EViewKey.TopBar, token), _views.ShowViewAsync(EViewKey.TabBar, token));
    }
}
