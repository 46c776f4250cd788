/*
 * Names the leader of one side of the versus event, picked by the index that the opener passes in.
 * The content is set while the view initializes, and confirming hides the view.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Events;

/// <param name="TouchIndex">0 for the left side, 1 for the right one.</param>
public sealed record MainPrizeExplainerViewParam(int TouchIndex);

/// <summary>Shows who joins the player's club when a side wins.</summary>
public partial class MainPrizeExplainerView : VelmoraBaseView<MainPrizeExplainerViewParam>
{
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    public MainPrizeExplainerView() => InitializeComponent();

    /// <summary>
    /// Waits for the injection, as the handler needs the view service.
    /// </summary>
    protected override void OnInjected() => Confirm.Click += (_, _) => Detached.Run(() => _views.HideViewAsync(this));

    protected override Task OnInitializeAsync(MainPrizeExplainerViewParam param, CancellationToken token)
    {
        // With no event or edition the view still opens, only unfilled.
        if (_versus.GetActiveEvent() is not { } versus || _versus.GetActiveEventConfig() is not { } edition) return Task.CompletedTask;
        // Any index but 0 counts as the right side.
        var side = param.TouchIndex == 0 ? TeamSide.Left : TeamSide.Right;
        Leader.Show(edition, side);
        // The leader's name takes the place of the parameter "0" in the translated text.
        Description.SetTerm("DueloX/Duelo_MainPrize_Explainer", ("0", edition.LeaderOf(side, versus)));
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_GENERIC_WHOOSH_SMALL");
        return base.OnOpenAsync(token);
    }
}
