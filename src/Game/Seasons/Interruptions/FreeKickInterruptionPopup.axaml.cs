/*
 * Plays a free kick from the first look at the prizes to the reward. StartFreeKick drives it in a
 * fixed order: the possible prizes are shown and shuffled, the real one is put behind all the
 * corners, Aim waits for a choice or the clock, Shoot sends the ball there, and Reveal turns the
 * prize over. The steps share _selected, which Aim guarantees is set, and _playTutorial, which
 * must be known before aiming starts.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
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
    /// <summary>
    /// All in seconds. The shuffle's movements have to fit into MysteryDelay, and the reveal's into
    /// FREE_KICK_ENDING_DELAY.
    /// </summary>
    const double FREE_KICK_DECISION_DURATION = 5, FREE_KICK_INTRO_DELAY = 2, FREE_KICK_SHOOT_DELAY = 0.29, FREE_KICK_ENDING_DELAY = 2, MysteryDelay = 2;

    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// In the order of Corners.Children, so that one index serves for a panel and for the place
    /// that holds it.
    /// </summary>
    readonly FreeKickPanel[] _panels;
    bool _playTutorial;
    /// <summary>
    /// Null until a corner is chosen; the first choice stands.
    /// </summary>
    FreeKickPanel? _selected;

    public FreeKickInterruptionPopup()
    {
        InitializeComponent();
        // Needs each child of Corners to be a decorator with a panel in it. The decorator is what
        // moves, while the panel turns.
        _panels = [.. Corners.Children.Select(place => (FreeKickPanel)((Decorator)place).Child!)];
    }

    /// <summary>Ends when the player has seen what he has won, and had his pack.</summary>
    public async Task StartFreeKick(ShootingDrillSlots corners, List<Bundle> won, int neededPoints)
    {
        // The list must not be empty: its first bundle is the prize that the corners hide.
        var (token, prize) = (CloseCancellationToken, won[0]);
        var state = _clientState.GetClientGameState();
        ShowSlots(corners);
        await ShowAndHidePrizes(token);
        // The state was requested before the intro, so the player is told to wait only when it
        // still isn't there.
        Waiting.IsVisible = !state.IsCompleted;
        // A missing state counts as no tutorial.
        _playTutorial = await state is { FreeKickPlayedAtLeastOnce: false };
        Waiting.IsVisible = false;
        // The bundle's own values are used for the rest, but the pack's name comes from the last
        // slot of the same kind; without one it is null.
        var packKey = corners.Slots.FindLast(slot => slot.Reward.RewardKind == prize.Kind)?.Reward.RewardValue.Name;
        // Done while the corners are turned over, so the player doesn't see them all become the
        // same.
        foreach (var panel in _panels) panel.Show(prize.Kind, prize.Value.Value, packKey, _leagues.FindFreeKickBoost(prize.Value.StatBoostId));

        var hasTapped = await Aim(token);
        await Shoot(_selected!, token);
        await Reveal(_selected!, token);
        // Other prizes have been seen in full by now; a card pack still has to be opened.
        if (prize.Kind == RewardKinds.CardPack) await _rewards.Show(won, Showing.Bought);
        if (_leagues.CurrentLeague is { } league)
            _bus.Publish(new LeagueFreeKickAnalyticEvent(
                league.Name, _leagues.GetCurrentTierIdForLeague(league.Id, isUnlocked: true), neededPoints, prize.Kind, prize.Value.Value, hasTapped));
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        Ground.Club = _leagues.CurrentLeague?.StadiumURL ?? "";
        return base.OnOpenAsync(token);
    }

    /// <summary>The arrows walk from corner to corner, and begin in the first.</summary>
    protected override void OnKeyDown(KeyEventArgs press)
    {
        base.OnKeyDown(press);
        var step = press.KeyIn(this) switch { Avalonia.Input.Key.Left => -1, Avalonia.Input.Key.Right => 1, Avalonia.Input.Key.Up => -Corners.Columns, Avalonia.Input.Key.Down => Corners.Columns, _ => 0 };
        if (step == 0) return;
        var from = Array.IndexOf(_panels, press.Source as FreeKickPanel);
        // Keys from elsewhere go to the first corner. Past either end there is no panel, so the
        // press stays unhandled; from the end of a row, right leads to the start of the next.
        press.Handled = _panels.ElementAtOrDefault(from < 0 ? 0 : from + step)?.Focus(NavigationMethod.Directional) == true;
    }

    /// <summary>With fewer slots than corners, the prizes repeat.</summary>
    void ShowSlots(ShootingDrillSlots drill)
    {
        (OpponentName.Text, Rival.IsVisible) = ($"{Terms.Get("Leagues/Freekick/VS")} {drill.OpponentUsername}", true);
        Detached.Run(async () => OpponentCrest.Source = await _cache.LoadTextureFromUrl(drill.OpponentCrestUrl));
        foreach (var (place, panel) in _panels.Index())
        {
            // With 4 slots the corner at place 5 shows slot 1. There must be at least one slot.
            var prize = drill.Slots[place % drill.Slots.Count].Reward;
            panel.Show(prize.RewardKind, prize.RewardValue.Value, prize.RewardValue.Name, _leagues.FindFreeKickBoost(prize.RewardValue.StatBoostId));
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
        // Rises from 0 to 1 as the corners gather, and falls back as they spread out, before the
        // clip ends.
        var gathered = time.Arrive(0.7, 1.1) - time.Arrive(1.4, 1.9);
        foreach (var (place, corner) in Corners.Children.Index())
        {
            _panels[place].Turn((time - 0.06 * place).Share(0, 0.3));
            var way = (new Rect(Corners.Bounds.Size).Center - corner.Bounds.Center) * gathered;
            // The lean grows with the distance from 2.5, the middle of six corners: the first and
            // the last tilt by the same amount in opposite directions.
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
            // The clock runs from 1 to 0 in 5 seconds: a frame of 0.1 seconds takes 0.02. The
            // condition itself moves it, so it must be evaluated just once a frame.
            var aim = _frames.Until(() => _selected != null || !_playTutorial && (Timer.Value -= _frames.Delta / FREE_KICK_DECISION_DURATION) <= 0, token);
            if (_playTutorial) Detached.Run(() => GuideAim(aim));
            await aim;
        }
        finally
        {
            // Also when the view closes during the aiming.
            SetAiming(false);
            // it also ends the ticking
            _sounds.Post("AUE_SEASONINTERRUPTION_CHANCEOUTCOME");
        }
        // Read before chance fills the gap, or every kick would count as tapped.
        var hasTapped = _selected != null;
        _selected ??= _panels[Random.Shared.Next(_panels.Length)];
        return hasTapped;
    }

    void SetAiming(bool isAiming)
    {
        // In the tutorial the guide's words take the prompt's place.
        Prompt.IsVisible = isAiming && !_playTutorial;
        foreach (var panel in _panels) panel.IsEnabled = isAiming;
    }

    /// <summary>At the very first free kick the guide asks for a corner, and her hand shows one. A step of the tutorial that waits meanwhile keeps its overlay.</summary>
    async Task GuideAim(Task aim)
    {
        if (await _views.ShowViewAsync<ViewFtue>(EViewKey.Ftue) is not { } overlay) return;
        overlay.SetPointer(_panels[^1], isActive: true);
        overlay.ShowBrisaDialog("Leagues/Freekick/Guide", needBackground: false, hasMaxDuration: false, ViewFtue.DialogAnchorType.BottomLow, useCloseButton: false);
        // WhenAny doesn't throw when the aiming is cancelled, so the pointer and the dialog are
        // still removed.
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
            // The curve swings out to the side on which the corner lies, and to the right for one
            // straight above. On the way the ball shrinks to 0.6 and turns one and a half times.
            Ball.Pose(way.X * flown + (way.X < 0 ? -180 : 180) * bend, way.Y * flown - 200 * bend, 1 - 0.4 * flown, 540 * flown);
            Wall.Pose(y: -70 * bend);
        }, token);
    }

    Task Reveal(FreeKickPanel target, CancellationToken token)
    {
        // Saved only after the shot, so a player who closes the view earlier gets the guide again
        // next time.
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
            // The corner waits until its panel has turned back, then moves to the middle and
            // grows.
            if (time > 0.3) corner.Pose(way.X * time.Arrive(0.3, 0.7), way.Y * time.Arrive(0.3, 0.7), 1 + time.Land(0.3, 0.7));
        }, token);
    }

    /// <summary>
    /// Later clicks are ignored, and so is a press that doesn't come from a panel.
    /// </summary>
    void OnFreeKickPanelClicked(object? sender, RoutedEventArgs press) => _selected ??= press.Source as FreeKickPanel;
}
