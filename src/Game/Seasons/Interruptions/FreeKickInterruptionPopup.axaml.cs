using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The season's free kick. The server has given the prize already: whichever corner the ball hits, it lies there.</summary>
public partial class FreeKickInterruptionPopup : VelmoraBaseView
{
    const double FREE_KICK_DECISION_DURATION = 5, FREE_KICK_INTRO_DELAY = 2, FREE_KICK_SHOOT_DELAY = 0.29, FREE_KICK_ENDING_DELAY = 2, MysteryDelay = 2;

    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly FreeKickPanel[] _panels;
    List<RewardEntry> _slots = [];
    List<Bundle> _granted = [];
    int _neededPoints;
    bool _playTutorial;
    FreeKickPanel? _selected;

    public FreeKickInterruptionPopup()
    {
        InitializeComponent();
        _panels = [.. Corners.Children.Select(place => (FreeKickPanel)((Decorator)place).Child!)];
    }

    public void ReceiveRewardInfos(List<Bundle> redeemedRewards, int neededPoints)
    {
        (_granted, _neededPoints) = (redeemedRewards, neededPoints);
        if (_slots.Count == 0 && _granted is [var prize, ..]) Detached.Run(() => DeliverUnseen(prize));
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = _leagues.CurrentLeague?.StadiumURL ?? "";
        var closing = CloseCancellationToken;
        await base.OnOpenAsync(token);
        var (drill, state) = (_queries.Send(new GetFreeKickInterruptionSlotsQuery(_leagues.SelectedLeagueId)), _clientState.GetClientGameState());
        if (_leagues.LeagueFreeKickStatBoosts.Count == 0) await _leagues.GetFreeKickLeagueStatBoosts();
        _playTutorial = await state is { FreeKickPlayedAtLeastOnce: false };
        if ((await drill).Data is { Slots.Count: > 0 } found)
        {
            ShowSlots(found);
            Detached.Run(() => StartFreeKick(closing));
            return;
        }
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        _bus.Publish(new PauseSeasonEvent(false));
    }

    /// <summary>With fewer slots than corners, the prizes repeat.</summary>
    void ShowSlots(ShootingDrillSlots drill)
    {
        _slots = [.. drill.Slots.Select(slot => slot.Reward)];
        (OpponentName.Text, Rival.IsVisible) = ($"{Terms.Get("Leagues/Freekick/VS")} {drill.OpponentUsername}", true);
        Detached.Run(async () => OpponentCrest.Source = await _cache.LoadTextureFromUrl(drill.OpponentCrestUrl));
        foreach (var (place, panel) in _panels.Index())
        {
            var (kind, value) = (_slots[place % _slots.Count].RewardKind, _slots[place % _slots.Count].RewardValue);
            panel.Show(kind, value.Value, value.Name, FindBoost(value.StatBoostId));
        }
    }

    async Task StartFreeKick(CancellationToken token)
    {
        try
        {
            await ShowAndHidePrizes(token);
            if (_granted is not [var prize, ..]) return;
            var slot = _slots.FindLast(slot => slot.RewardKind == prize.Kind)?.RewardValue;
            var boost = FindBoost(prize.Value.StatBoostId ?? slot?.StatBoostId);
            foreach (var panel in _panels) panel.Show(prize.Kind, prize.Value.Value, slot?.Name, boost);

            var hasTapped = await Aim(token);
            await Shoot(_selected!, token);
            await Reveal(_selected!, token);
            await (prize.Kind == RewardKinds.LeagueBoost ? ApplyStatsBoost(boost ?? new(0, 0, 0, 0)) : ShowRewards(prize, slot?.Name));
            if (_leagues.CurrentLeague is { } league)
                _bus.Publish(new LeagueFreeKickAnalyticEvent(
                    league.Name, _leagues.GetCurrentTierIdForLeague(league.Id, isUnlocked: true), _neededPoints, prize.Kind, prize.Value.Value, hasTapped));
        }
        finally
        {
            if (!token.IsCancellationRequested) _bus.Publish(new PauseSeasonEvent(false));
        }
    }

    async Task ShowAndHidePrizes(CancellationToken token)
    {
        _sounds.Post("AUE_SEASONINTERRUPTION_CHANCESAPPEAR");
        await _frames.PlayClip(FREE_KICK_INTRO_DELAY, time =>
        {
            foreach (var (place, corner) in Corners.Children.Index())
                corner.Pose(scale: 0.5 + 0.5 * (time - 0.08 * place).Land(0, 0.3), opacity: (time - 0.08 * place).Share(0, 0.12));
        }, token);
        _sounds.Post("AUE_SEASONINTERRUPTION_CHANCESELECT");
        await _frames.PlayClip(MysteryDelay, Shuffle, token);
    }

    /// <summary>They turn over, gather in the middle of the goal, and spread out again.</summary>
    void Shuffle(double time)
    {
        var gathered = time.Arrive(0.7, 1.1) - time.Arrive(1.4, 1.9);
        foreach (var (place, corner) in Corners.Children.Index())
        {
            _panels[place].Turn((time - 0.06 * place).Share(0, 0.3));
            var way = (new Rect(Corners.Bounds.Size).Center - corner.Bounds.Center) * gathered;
            if (gathered > 0) corner.Pose(way.X, way.Y, angle: (place - 2.5) * gathered * (3 + 5 * time.Shake(1, 1.5)));
        }
    }

    /// <summary>False when the time ran out, and chance has picked. The very first free kick has no clock.</summary>
    async Task<bool> Aim(CancellationToken token)
    {
        _sounds.Post("AUE_SEASONINTERRUPTION_PROGRESSBAR_LOOP");
        (Timer.Value, Clock.IsVisible) = (1, !_playTutorial);
        SetAiming(true);
        try
        {
            var aim = _frames.Until(() => _selected != null || !_playTutorial && (Timer.Value -= _frames.Delta / FREE_KICK_DECISION_DURATION) <= 0, token);
            if (_playTutorial) Detached.Run(() => GuideAim(aim));
            await aim;
        }
        finally
        {
            SetAiming(false);
            // it also ends the ticking
            _sounds.Post("AUE_SEASONINTERRUPTION_CHANCEOUTCOME");
        }
        var hasTapped = _selected != null;
        _selected ??= _panels[Random.Shared.Next(_panels.Length)];
        return hasTapped;
    }

    void SetAiming(bool isAiming)
    {
        Prompt.IsVisible = isAiming && !_playTutorial;
        foreach (var panel in _panels) panel.IsEnabled = isAiming;
    }

    /// <summary>At the very first free kick the guide asks for a corner, and her hand shows one. A step of the tutorial that waits meanwhile keeps its overlay.</summary>
    async Task GuideAim(Task aim)
    {
        if (await _views.ShowViewAsync<ViewFtue>(EViewKey.Ftue) is not { } overlay) return;
        overlay.SetPointer(_panels[^1], isActive: true);
        overlay.ShowBrisaDialog("Leagues/Freekick/Guide", needBackground: false, hasMaxDuration: false, ViewFtue.DialogAnchorType.BottomLow, useCloseButton: false);
        await Task.WhenAny(aim);
        overlay.StopPointer();
        overlay.HideBrisaDialog();
        if (!_tutorial.IsActive) await _views.DestroyViewAsync(overlay);
    }

    /// <summary>The ball bends over the wall.</summary>
    Task Shoot(FreeKickPanel target, CancellationToken token)
    {
        foreach (var panel in _panels) panel.Classes.Add(panel == target ? "IsFloating" : "missed");
        ((Control)target.Parent!).ZIndex = 1;
        _sounds.Post("AUE_SEASONINTERRUPTION_KICKBALL");
        var way = target.MiddleIn(this) - Ball.MiddleIn(this);
        return _frames.PlayClip(FREE_KICK_SHOOT_DELAY, time =>
        {
            var (flown, bend) = (time.Share(0, FREE_KICK_SHOOT_DELAY), time.Swing(0, FREE_KICK_SHOOT_DELAY));
            Ball.Pose(way.X * flown + (way.X < 0 ? -180 : 180) * bend, way.Y * flown - 200 * bend, 1 - 0.4 * flown, 540 * flown);
            Wall.Pose(y: -70 * bend);
        }, token);
    }

    Task Reveal(FreeKickPanel target, CancellationToken token)
    {
        if (_playTutorial) Detached.Run(() => _clientState.UpdateClientGameState(state => state.FreeKickPlayedAtLeastOnce = true));
        _sounds.Post("AUE_SEASONINTERRUPTION_REWARDREVEAL");
        Particles.Play(Bursts.Sparks, target.MiddleIn(Particles));
        Particles.Play(Bursts.Confetti, Wall.MiddleIn(Particles));
        var corner = (Control)target.Parent!;
        var way = new Rect(Corners.Bounds.Size).Center - corner.Bounds.Center;
        return _frames.PlayClip(FREE_KICK_ENDING_DELAY, time =>
        {
            Ball.Opacity = 1 - time.Share(0, 0.1);
            Goal.Pose(y: 14 * time.Shake(0, 0.4));
            target.Turn(1 - time.Share(0, 0.3));
            if (time > 0.3) corner.Pose(way.X * time.Arrive(0.3, 0.7), way.Y * time.Arrive(0.3, 0.7), 1 + time.Land(0.3, 0.7));
        }, token);
    }

    async Task ShowRewards(Bundle prize, string? packKey)
    {
        if (prize.Kind != RewardKinds.CardPack)
        {
            Detached.Run(() => RefreshWallet(prize));
            return;
        }
        if (await _views.ShowViewAsync<RewardsPopupView>(EViewKey.RewardsView) is not { } popup) return;
        await popup.ShowReward(RewardUtils.GetRewardData(_granted, null, fromLeagueFreeKick: true), isShopReward: true, packKey);
        await _views.HideViewAsync(popup);
    }

    /// <summary>The goal couldn't be set up, but the prize is the player's.</summary>
    Task DeliverUnseen(Bundle prize) => prize.Kind switch
    {
        RewardKinds.LeagueBoost => ApplyStatsBoost(FindBoost(prize.Value.StatBoostId) ?? new(0, 0, 0, 0)),
        RewardKinds.CardPack => _player.RefreshPlayerReserve(),
        _ => RefreshWallet(prize),
    };

    Task RefreshWallet(Bundle prize) => _player.RefreshPlayerWallet(currencyType: DataUtil.CurrencyFilterToCurrencyType(prize.Kind), includeTokens: true);

    Task ApplyStatsBoost(SeasonStatBoost boost)
    {
        var progression = _leagues.GetCurrentLeagueProgression();
        progression?.SeasonStatBoost = boost;
        _bus.Publish(TeamBoosts.ForTopBar(_player, boost, progression?.PlayerChosenTactic?.TeamStatModifier));
        return _player.RefreshPlayerSquad();
    }

    SeasonStatBoost? FindBoost(int? id) =>
        _leagues.LeagueFreeKickStatBoosts.ElementAtOrDefault(id ?? -1) is { } boost ? new(boost.Attack, boost.Defense, boost.Possession, boost.Pressing) : null;

    void OnFreeKickPanelClicked(object? sender, RoutedEventArgs press) => _selected ??= press.Source as FreeKickPanel;
}
