/*
 * Presents a season with its card, its sums of rewards, the guide's advice and the prestige track,
 * then plays them in. Present fills everything before the intro starts, and each frame of the
 * intro is drawn by ShowIntro from one share between 0 and 1. Present returns false, so the base's
 * Init then waits for the leave button; a player who opens the rewards hides the season's view
 * instead, and Init returns true once its token is cancelled.
 */
using Avalonia.Interactivity;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The summary of a season with all that it has won, the guide's advice, and the next goal.</summary>
public partial class EndOfSeasonPanelV2 : EndOfSeasonPanelBase, IInjected
{
    /// <summary>
    /// Part of the key for the rewards' placement, together with the card and the number of
    /// rewards.
    /// </summary>
    const int MessagesCount = 1;

    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    EndOfSeasonPanelConfig _config = null!;
    /// <summary>
    /// Keeps a second press from opening the rewards twice; each Present clears it.
    /// </summary>
    bool _isOpeningRewards;

    public EndOfSeasonPanelV2() => InitializeComponent();

    public void OnInjected() => _config = _catalogue.Load<EndOfSeasonPanelConfig>(nameof(EndOfSeasonPanelConfig));

    protected override async Task<bool> Present(SeasonData season, CancellationToken token)
    {
        _isOpeningRewards = false;
        // The card goes first, because SetupRewards reads CardSlot.IsVisible to choose the
        // placement.
        SetupCard(season);
        SetupRewards(EndOfSeasonRewards.Slots(season, RewardsContainer.Children.Count));
        Detached.Run(() => Advice.Init(season.Advice?.SecondaryAdvice ?? "", season.LeagueConfig.Story, isBrisa: season.LeagueId == App.GameConstants.Ftue.FTUE_LEAGUE_ID));
        Summary.Init(season);
        Prestige.IsVisible = RequiredPoints != null;
        RewardWaits.IsVisible = LeagueService.HasUnclaimedPrestigeRewards(Leagues.CurrentLeague);
        if (RequiredPoints is { } required) Track.Init(StartingPoints, required);

        // Taken before the intro, since another call of Init during it would change
        // StartingPoints, and with it HasReachedReward.
        var (points, isFirst, hasReachedReward) = (Leagues.GetCurrentLeaguePoints(), !Leagues.RewardsExitEndOfSeason, HasReachedReward);
        await PlayIntro(points, isFirst, token);
        // also for a player who has gone to the reward before the intro's end
        if (hasReachedReward && isFirst) SendLeaguePrestigeReachedAnalyticEvent();
        // The intro's animation gets no token, so a cancellation during it is noticed here; it
        // keeps the tutorial from being prompted for a screen that has gone.
        token.ThrowIfCancellationRequested();
        if (!hasReachedReward && isFirst) PromptTutorial();
        return false;
    }

    void SetupCard(SeasonData season)
    {
        var won = EndOfSeasonRewards.Card(season);
        _sounds.SetState("AUDIOSWITCH_LEAGUEFEEDBACK", won == null ? "BAD" : "AMAZING");
        (CardSlot.IsVisible, Pack.Source, Sticker.Source) = (won != null, won?.Pack?.RewardIcon, won?.Pack?.RewardCardPackStickerSprite);
        if (won?.Card is { } card) Card.CreateCard(card);
        else Card.ReleaseCard();
    }

    void SetupRewards(List<SeasonRewardConfig> rewards)
    {
        // An entry needs a height for each of its rewards, as they are read by place. Without an
        // entry for this count the slots stay where they are.
        var heights = _config.GetPositionPerRewardCountConfig(rewards.Count)?.PositionY;
        foreach (var (place, slot) in RewardsContainer.Children.Cast<EndOfSeasonRewardElement>().Index())
        {
            slot.IsVisible = place < rewards.Count;
            if (!slot.IsVisible) continue;
            slot.Init(rewards[place], _config.IconPerRewardKinds.GetValueOrDefault(rewards[place].RewardKind)?.Image);
            if (heights != null) slot.SetY(heights[place]);
        }
        // With no rewards the lookup misses, and the general position and scale of the entry
        // apply.
        if (_config.GetTransform(MessagesCount, CardSlot.IsVisible, rewards.Count) is { } whole) RewardsContainer.Pose(y: whole.PositionY, scale: whole.Scale);
    }

    /// <summary>The tallies, then the prizes, then the guide's word. Who comes back from the league's rewards has seen it.</summary>
    async Task PlayIntro(int points, bool isFirst, CancellationToken token)
    {
        ShowIntro(isFirst ? 0 : 1);
        await Appear(Summary, Prestige, Exit);
        // Not awaited, so the track fills while the prizes come in.
        if (Prestige.IsVisible) Detached.Run(() => Track.FillTo(points, token));
        if (isFirst)
        {
            _sounds.Post("AUE_QUICKMATCH_ENDOFSEASON_SHOWREWARDS");
            if (CardSlot.IsVisible) Particles.Play(Bursts.Confetti, Advice.MiddleIn(Particles));
            await Animator.PlayAsync("intro", Durations.Feast, ShowIntro, _frames);
        }
    }

    void ShowIntro(double share)
    {
        Light.Pose(angle: Sunburst.Period * share.Arrive(0, 1), opacity: (CardSlot.IsVisible ? 0.9 : 0.45) * share.Share(0, 0.4));
        CardSlot.Pose(scale: 0.4 + 0.6 * share.Land(0, 0.35), angle: -12 * (1 - share.Arrive(0, 0.35)), opacity: share.Share(0, 0.1));
        foreach (var (place, slot) in RewardsContainer.Children.Index())
        {
            // Each slot starts 0.07 after the one before: the window from 0.1 to 0.4 becomes 0.24
            // to 0.54 for the slot at place 2.
            var own = (share - 0.07 * place).Share(0.1, 0.4);
            slot.Pose(x: 160 * (1 - own.Land(0, 1)), opacity: own.Share(0, 0.4));
        }
        Advice.Pose(scale: 0.85 + 0.15 * share.Land(0.75, 1), opacity: share.Share(0.75, 0.85));
    }

    void OpenLeagueRewardsView(object? sender, RoutedEventArgs press) => Detached.Run(async () =>
    {
        if (_isOpeningRewards) return;
        _isOpeningRewards = true;
        var league = Leagues.CurrentLeague!;
        var background = await _cache.LoadTextureFromUrl(league.SquadBuildingBackgroundTextureUrl);
        // The picture may have taken a while; if the player has left or the game has moved on by
        // now, the rewards must not open over another screen.
        if (IsLeaving || !this.IsAlive() || _states.CurrentStateRp.CurrentValue != EGameState.QuickMatch) return;
        Detached.Run(() => _views.HideViewAsync(EViewKey.QuickMatchExperience));
        await _views.ShowViewAsync(EViewKey.LeagueRewards, new LeagueRewardViewParam(league, background, LeagueRewardCloseContext.EndOfSeason));
    });
}
