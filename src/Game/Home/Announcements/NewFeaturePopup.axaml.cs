/*
 * Puts the Bronze, Silver and Gold crests beside a description that plays on opening. Closing
 * first tells PlayerManager that the leagues were shown, then destroys the view.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>Presents the leagues, once.</summary>
public partial class NewFeaturePopup : VelmoraBaseView
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;

    public NewFeaturePopup()
    {
        InitializeComponent();
        (Low.Source, Middle.Source, High.Source) = (Pictures.DivisionCrest("Bronze"), Pictures.DivisionCrest("Silver"), Pictures.DivisionCrest("Gold"));
        Close.Click += (_, _) => OnClose();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Description.Play();
        return base.OnOpenAsync(token);
    }

    void OnClose()
    {
        // A click while the view isn't open ends here, before it is reported or destroyed again.
        if (!IsOpen) return;
        _player.ONewLeagueShown();
        Detached.Run(() => _views.DestroyViewAsync(this));
    }
}
