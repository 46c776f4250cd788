using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Keys = Avalonia.Input.Key;

namespace Velmora.Game.Home;

/// <summary>The player has come home.</summary>
public readonly record struct MainMenuViewOpened;

/// <summary>The player's home: his leagues over their grounds, and a column of tiles on either side for what goes on in the game.</summary>
public partial class HomeView : HomeScreen
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 4;

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    public HomeView() => InitializeComponent();

    /// <summary>Until home has greeted, its main button shows that it is on its way.</summary>
    public override bool ReadyToPlay
    {
        get => Playfield.IsHitTestVisible;
        set
        {
            Playfield.IsHitTestVisible = value;
            LeaguePanel.PlayLeague.Classes.Set("busy", !value);
        }
    }

    public override bool IsLoading => LeaguePanel.Loading.IsVisible;

    public override void SetCanvasGroupActive(bool isActive)
    {
        Playfield.IsVisible = isActive;
        if (isActive) LeaguePanel.RefreshSelectedLeagueIfSquadNeedRefresh();
    }

    /// <summary>Lays a new panel over home, until it is destroyed. Made only when it is asked for, it costs the start nothing.</summary>
    public T Cover<T>() where T : Control, new()
    {
        Covering.Child?.Destroy();
        var panel = _instantiator.Instantiate<T>();
        Covering.Child = panel;
        return panel;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        ReadyToPlay = false;
        // home can still be seen on the way into a season, and under the league's story
        _states.CurrentStateRp.Skip(1).Subscribe(state => Whole.IsHitTestVisible = state == EGameState.MainMenu).AddTo(_subscriptions);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_HOMESCREEN);
        SetBackground();
        InitTiles();
        PurchasePanel.Init();
        Detached.Run(() => LeaguePanel.Init(this));
        await base.OnOpenAsync(token);
        if (!IsOpen) return;
        _sounds.Post("AUE_ENV_HOMESCREEN_AMB_START");
        ShowTiles();
        _bus.Subscribe<OnContainerUpdateRequested>(_ => ShowTiles()).AddTo(_subscriptions);
        _bus.Publish(new MainMenuViewOpened());
        if (_player.GetFtueCompletionStatus()) _player.ForceDisableNotifications = false;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _subscriptions.Dispose();
        PurchasePanel.Dispose();
        _sounds.Post("AUE_ENV_HOMESCREEN_AMB_STOP");
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_HOMESCREEN, LastSounds);
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || e.Key is not (Keys.Left or Keys.Right) || !ReadyToPlay || !Whole.IsHitTestVisible || Covering.Child != null) return;
        LeaguePanel.Selector.Turn(e.KeyIn(this) == Keys.Left ? -1 : 1);
        e.Handled = true;
    }

    void SetBackground()
    {
        StageBackground.IsVisible = false;
        if (!_stage.TryGetCurrentStageEventData(out var stage) || stage.HomeBackgroundMaterial is not { } sky) return;
        (StageBackground.IsVisible, StageSky.Source) = (true, sky.Image);
        (BackgroundTop.Fill, BackgroundBottom.Fill) = (new SolidColorBrush(stage.HomeTopBackgroundColor), new SolidColorBrush(stage.HomeBottomBackgroundColor));
    }
}
