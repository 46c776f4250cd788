/*
 * Hosts the feed: opening starts Feed and reports the visit, and closing ends it. The Close button
 * does not hide the view itself but asks over the bus for the main menu.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Social;

/// <summary>Other players' clubs.</summary>
public partial class ExploreProfileView : VelmoraBaseView
{
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    public ExploreProfileView()
    {
        InitializeComponent();
        Close.Click += (_, _) => _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        Feed.Initialize();
        _bus.Publish(new ExploreAnalyticEvent());
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // Reports how many profiles were seen, and makes Feed drop a page still on its way.
        Feed.Close();
        return base.OnCloseAsync(isInstant, token);
    }
}
