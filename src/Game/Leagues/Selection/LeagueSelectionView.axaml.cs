/*
 * Lets the player choose a region on the map and then one of its leagues. Both opening the view
 * and picking a region lead to ShowLeaguesSelection, which focuses the map, rebuilds the grid of
 * panels and starts their entrance. A press on a panel goes through OnLeagueSelected to Enter, to
 * the club's reward or to the locked panel. Enter needs the league's progression and fetches it
 * once when it is missing, with Loading keeping out a second press.
 */
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

public readonly record struct LeagueSquadViewOpenAnalyticEvent;

/// <summary>The world's regions, and the leagues of the chosen one. An open league is entered; a locked one tells what opens it, or leads there when the club has earned it.</summary>
public partial class LeagueSelectionView : VelmoraBaseView
{
    /// <summary>Left, right, middle.</summary>
    static readonly int[] ColumnOrder = [0, 2, 1];

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Closing doesn't clear it, so this view opens again at the same region; it is null until one
    /// is chosen or played.
    /// </summary>
    string? _selectedRegionId;
    bool _playLeagueLockedSound;

    public LeagueSelectionView() => InitializeComponent();

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Detached.Run(() => _states.SetStateAsync(EGameState.MainMenu));
        Play.Click += (_, _) => PlayLastLeague();
        Map.OnRegionSelected += region =>
        {
            _selectedRegionId = region.Id;
            ShowLeaguesSelection();
        };
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_REGIONMAP);
        _sounds.Post("AUE_AMB_LEAGUES_MAP_START");
        Play.IsVisible = false;
        Map.Init();
        ShowLeaguesSelection();
        _bus.Publish(new LeagueSquadViewOpenAnalyticEvent());
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        Locked.Close();
        _sounds.Post("AUE_AMB_LEAGUES_MAP_STOP");
        // The bank stays for five seconds more, as the stop event just posted may still need it.
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_REGIONMAP, delaySeconds: 5);
        return base.OnCloseAsync(isInstant, token);
    }

    void ShowLeaguesSelection()
    {
        _selectedRegionId ??= _leagues.LastPlayedLeague?.RegionId;
        _playLeagueLockedSound = true;
        _sounds.SetState("AUDIOSWTICH_WORLDMAP", "REGION");
        // Without a known region the grid stays as it was.
        if (_leagues.Config.FindRegionConfig(_selectedRegionId) is not { } region) return;
        Map.FocusOnRegion(region.Id);
        RegionName.Header = Terms.Get("Leagues/" + region.NameLocalizationKey);
        PopulateLeagues(region);
        Detached.Run(() => Animator.PlayAsync("deal", Durations.Reveal, Deal, _frames));
    }

    /// <summary>The newest league is dealt first, and each goes on top of its column.</summary>
    void PopulateLeagues(RegionConfig region)
    {
        // Destroying a panel may change the collection, so a copy is walked.
        foreach (var panel in Leagues.Children.ToList()) panel.Destroy();
        var leagues = region.Leagues.Where(league => league.IsSelectable).OrderBy(league => league.Id).ToList();
        Leagues.RowDefinitions = [.. leagues.Chunk(ColumnOrder.Length).Select(_ => new RowDefinition(GridLength.Auto))];
        foreach (var (place, league) in leagues.Index())
        {
            var panel = CreatePanel(league);
            Grid.SetRow(panel, place / ColumnOrder.Length);
            // Counted from the end, so the last league falls in the left column. Of 7, places 6, 5
            // and 4 get columns 0, 2 and 1, and place 3 begins again with 0. Rows count from the
            // start, and three neighbours never share a column.
            Grid.SetColumn(panel, ColumnOrder[(leagues.Count - 1 - place) % ColumnOrder.Length]);
            Leagues.Children.Add(panel);
        }
    }

    LeaguePanel CreatePanel(LeagueConfig league)
    {
        var panel = _instantiator.Instantiate<LeaguePanel>();
        var isUnlocked = _leagues.IsLeagueUnlocked(league);
        panel.OnLeagueSelected += OnLeagueSelected;
        // Runs detached, so the panel joins the grid without waiting for its pictures; a league
        // without a tier counts as 0.
        Detached.Run(() => panel.Init(league, isUnlocked, _leagues.GetCurrentTierConfigForLeague(league.Id, isUnlocked)?.TierNumber ?? 0));
        return panel;
    }

    void Deal(double share)
    {
        foreach (var (place, panel) in Leagues.Children.Index())
        {
            panel.Opacity = new CubicEaseOut().Ease(share.Staggered(place, Leagues.Children.Count));
            // Opacity drives the slide too: at 0.5 the panel is 40 below its place, at 1 it has
            // arrived.
            panel.RenderTransform = new TranslateTransform(0, 80 * (1 - panel.Opacity));
        }
    }

    void OnLeagueSelected(LeagueConfig league)
    {
        if (_leagues.IsLeagueUnlocked(league))
        {
            Detached.Run(() => Enter(league));
            return;
        }
        if (_playLeagueLockedSound) _sounds.Post("AUE_UI_BUTTON_LEAGUES_LEAGUELOCKED_ONVALIDATE");
        // A level already reached leads to its reward; a league without a club level gets the
        // panel instead.
        if (league.ClubLevelToUnlock is { } level && _club.HasReached(level)) _club.OpenAt(level);
        else Locked.Init(league);
    }

    async Task Enter(LeagueConfig league)
    {
        if (Loading.IsVisible) return;
        // Taken before the fetch, during which another region may be chosen.
        var regionId = _selectedRegionId;
        if (_leagues.GetLeagueProgression(league.Id) == null) await FetchProgression(league);
        // The view may have closed during the fetch; then nothing is selected.
        if (!IsOpen) return;
        if (_leagues.GetLeagueProgression(league.Id) is not { } progression)
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            return;
        }
        // From here a press on a locked league is silent until ShowLeaguesSelection sets the flag
        // again.
        _playLeagueLockedSound = false;
        _sounds.Post("AUE_UI_BUTTON_GENERICCLICK_ONVALIDATE");
        _player.LastSquadEntryPoint = ESquadEntryPoint.LeagueMapRegion;
        _leagues.SelectLeague(regionId, league.Id, progression.CurrentTier);
    }

    async Task FetchProgression(LeagueConfig league)
    {
        Loading.IsVisible = true;
        try
        {
            await _leagues.RefreshProgressionInTurn(league.Id);
        }
        finally
        {
            // A failed fetch must lift this too, or Enter would refuse each later press.
            Loading.IsVisible = false;
        }
    }

    void PlayLastLeague()
    {
        if (_leagues.LastPlayedLeague is not { } last) return;
        _player.LastSquadEntryPoint = ESquadEntryPoint.LeagueMapPlay;
        _selectedRegionId = last.RegionId;
        _leagues.SelectLeague(last.RegionId, last.LeagueId, last.TierId);
    }
}
