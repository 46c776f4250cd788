using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>The way to the selected league's next prestige reward. What a press on its <c>Button</c> does is up to its owner.</summary>
public partial class LeagueSquadReputationPanel : UserControl
{
    const double SecondsBeforeGain = 0.5;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly DynamicFtueService _ftue = null!;
    [Inject] readonly Frames _frames = null!;

    SquadBuildingInfo? _squadBuildingInfo;
    CancellationTokenSource? _gain;

    /// <summary>Beyond the last reward they are more than the bar holds.</summary>
    double _points;

    public LeagueSquadReputationPanel() => InitializeComponent();

    /// <param name="totalPoints">What the next reward asks for.</param>
    /// <param name="minimum">What the reward before it asked for.</param>
    /// <param name="squadBuildingInfo">The rewards lead back to the squad with it.</param>
    public Task Init(int currentPoints, int totalPoints, int minimum, bool interactable, string countryCode, int addedPoints = 0, SquadBuildingInfo? squadBuildingInfo = null)
    {
        _gain?.Cancel();
        _squadBuildingInfo = squadBuildingInfo;
        (Bar.Minimum, Bar.Maximum) = (minimum, totalPoints);
        ShowPoints(currentPoints);
        NewPoints.Text = $"+{addedPoints}";
        NewPoints.IsVisible = addedPoints > 0;
        Button.IsEnabled = interactable;
        PrestigeIcon.Init(countryCode);
        RedDot.IsVisible = _leagues.ShouldShowRedDotNotificationPrestigeRewards(_leagues.CurrentLeague);
        return NextReward.Init(currentPoints);
    }

    /// <param name="opensRewards">Whether a bar that has got full opens the rewards.</param>
    /// <param name="show">What the rewards must not cover: they open after it.</param>
    public void StartIncrement(int newPoints, Func<bool>? opensRewards = null, Task? show = null)
    {
        if (_points >= newPoints) return;
        var getsFull = _points < Bar.Maximum && Bar.Maximum <= newPoints;
        _gain?.Cancel();
        var token = (_gain = CancellationTokenSource.CreateLinkedTokenSource(this.LifetimeToken())).Token;
        Detached.Run(async () =>
        {
            await Fill(newPoints, token);
            if (show != null) await show.WaitAsync(token);
            if (getsFull && opensRewards?.Invoke() == true && !_ftue.IsActive && !_ftue.CanTriggerCardUpgradeFtue && this.IsActiveInScene()) await OpenLeagueRewardsView(fromSeason: false);
        });
    }

    public async Task OpenLeagueRewardsView(bool fromSeason)
    {
        if (_leagues.CurrentLeague is not { } league) return;
        var background = await _cache.LoadTextureFromUrl(league.SquadBuildingBackgroundTextureUrl);
        // the squad is still seen while the mode is being left
        if (!this.IsAlive() || _states.CurrentStateRp.CurrentValue != EGameState.QuickMatch) return;
        Detached.Run(() => _views.HideViewAsync(EViewKey.QuickMatchExperience));
        var context = fromSeason ? LeagueRewardCloseContext.EndOfSeason : LeagueRewardCloseContext.SquadBuilder;
        await _views.ShowViewAsync(EViewKey.LeagueRewards, new LeagueRewardViewParam(league, background, context, _squadBuildingInfo));
    }

    async Task Fill(int newPoints, CancellationToken token)
    {
        await _frames.Delay(SecondsBeforeGain, token);
        if (Bar.TranslatePoint(new(Bar.Bounds.Width * Bar.Percentage / 100, Bar.Bounds.Height / 2), Particles) is { } tip) Particles.Play(Bursts.Light, tip);
        await _frames.TweenAsync(_points, newPoints, Durations.Reveal * 2, ShowPoints, new CubicEaseOut(), token);
    }

    void ShowPoints(double points)
    {
        Bar.Value = _points = points;
        Points.Text = $"{points:0} / {Bar.Maximum}";
    }
}
