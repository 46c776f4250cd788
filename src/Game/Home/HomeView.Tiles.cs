using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <summary>Which tiles home shows. A tile has its place in a column of the layout, and its rule here.</summary>
public partial class HomeView
{
    const double SecondsBetweenTiles = 0.15;

    /// <summary>The tutorial knows no tiles.</summary>
    void InitTiles()
    {
        if (!_player.GetFtueCompletionStatus())
        {
            foreach (var tile in LeftContainer.Children.Concat(RightContainer.Children).Concat(Banners.Children).OfType<HomeWidget>()) tile.IsActive = false;
            return;
        }
        VersusWidget.Init();
        InitLeaderboardWidgets();
        InitTrainingWidget();
        TalentScoutWidget.Init();
        InitOfferWidgets();
        SwapsWidget.Init();
        InitEventWidgets();
        InitDrillWidgets();
    }

    void InitTrainingWidget()
    {
        TrainingWidget.Init();
        LeaguePanel.SquadShown += (squad, league) => Detached.Run(() => TrainingWidget.Follow(new(squad?.Id, league?.Id)));
        _bus.Subscribe<RenewedEvent>(_ => Detached.Run(TrainingWidget.Follow)).AddTo(_subscriptions);
    }

    void ShowTiles()
    {
        Detached.Run(() => PlayCascadeIn(LeftContainer));
        Detached.Run(() => PlayCascadeIn(RightContainer));
        Detached.Run(PlayBannerIn);
    }

    /// <summary>Home opens without its tiles, which nobody sees before they come in: it needn't wait for their layout.</summary>
    async Task LayOut(Panel tiles)
    {
        if (!tiles.IsVisible) await _frames.Next(CloseCancellationToken);
        tiles.IsVisible = true;
    }

    async Task PlayBannerIn()
    {
        await LayOut(Banners);
        foreach (var banner in Banners.Children.OfType<HomeWidget>()) Detached.Run(banner.PlayIn);
    }

    /// <summary>Tiles may come and go meanwhile.</summary>
    async Task PlayCascadeIn(Panel tiles)
    {
        await LayOut(tiles);
        for (var i = 0; i < tiles.Children.Count; i++)
        {
            if (tiles.Children[i] is not HomeWidget { IsActive: true } tile) continue;
            Detached.Run(tile.PlayIn);
            await _frames.Delay(SecondsBetweenTiles, CloseCancellationToken);
        }
    }
}
