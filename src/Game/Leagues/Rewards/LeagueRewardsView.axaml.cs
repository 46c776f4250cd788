/*
 * Shows one league's reward steps as a track whose highest step stands at the top.
 * OnInitializeAsync turns each configured step into a parameter object and hands these to the
 * track's cells, which write themselves back as Instance so that ShowFirstClaimButton can find a
 * button. OnOpenAsync borrows the bars' visibility into _loans, and OnCloseAsync gives it back.
 * Leave destroys the view and picks the next one from the close context.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>A league's prestige track, climbing from the bottom. This file shows it; the one beside it claims its rewards.</summary>
public partial class LeagueRewardsView : VelmoraBaseView<LeagueRewardViewParam>
{
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    readonly Bag _loans = new();

    LeagueRewardViewParam _param = null!;

    /// <summary>One for each step of the track.</summary>
    ClubProgressionRewardUIParam[] _items = [];

    public LeagueRewardsView() => InitializeComponent();

    LeagueConfig League => _param.LeagueConfig;

    /// <summary>
    /// Built anew at each read from the league's rewards, so no copy is kept here that could fall
    /// behind them.
    /// </summary>
    PrestigeTrack Prestige => new(League.LeagueRewards);

    protected override void OnInjected()
    {
        Close.Click += (_, _) => Leave();
        OpenTooltip.Click += (_, _) => Detached.Run(() => Tooltip.Init(Prestige.Points, Prestige.RequiredPoints, interactable: false, closeCallback: null));
    }

    protected override async Task OnInitializeAsync(LeagueRewardViewParam param, CancellationToken token)
    {
        // A view that is open already keeps its parameter and items, on which its cells and claim
        // actions rest.
        if (IsOpen) return;
        _param = param;
        Ground.Source = param.LeagueBackgroundTexture;
        LeagueName.SetTerm(League.FullNameLocalizationTerm);
        Points.Text = $"{Prestige.Points}";
        Flag.Init(League.CountryCode);
        // The steps are prepared side by side, yet WhenAll returns them in the order of the track,
        // so _items[i] belongs to LeagueRewards[i].
        _items = await Task.WhenAll(League.LeagueRewards.Select(CreateItem));
        Empty.IsVisible = _items.Length == 0;
        // the highest step stands first, the beginning last
        Track.Show(
            [.. Enumerable.Range(-1, _items.Length + 1).Reverse()], _instantiator.Instantiate<PrestigeStepCell>,
            (PrestigeStepCell cell, int index) => cell.Show(_items.ElementAtOrDefault(index), index < 0 ? 1 : Prestige.ProgressTo(index), League.CountryCode));
        // Rows run against the indices: with 5 steps, index 4 is row 0, index 0 is row 4, and the
        // beginning, -1, is row 5.
        Scroll.SetImmediateFocus(RowOf(Prestige.ReachedIndex));
    }

    /// <summary>For the tutorial. A step out of sight has no button: then the list scrolls to it, and has one in the next frame.</summary>
    public Button? ShowFirstClaimButton()
    {
        if (_items is not [var first, ..]) return null;
        // A cell sets Instance when it shows the step and clears it when it takes another, so null
        // means that no cell holds the step now.
        if (first.Instance is { IsEffectivelyVisible: true } step) return step.ClaimButton;
        Scroll.SetImmediateFocus(RowOf(0));
        return null;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _bars.TopBarVisibility.Borrow(false).AddTo(_loans);
        _bars.TabBarVisibility.Borrow(false).AddTo(_loans);
        _leagues.SetLeaguePrestigeRewardsViewed(League, true);
        await base.OnOpenAsync(token);
        await _frames.Delay((Durations.Reveal * 2).TotalSeconds, token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_STOP_SILENCE");
        _loans.Dispose();
        return base.OnCloseAsync(isInstant, token);
    }

    /// <param name="index">-1 is the beginning of the track.</param>
    int RowOf(int index) => _items.Length - 1 - index;

    async Task<ClubProgressionRewardUIParam> CreateItem(LeagueRewardConfig step, int index)
    {
        // Without a preview an empty one stands in, so the step is still shown; RewardInfo may be
        // null from here on.
        var preview = _rewards.GetRewardPreview(step.Rewards) ?? new();
        var isClaimed = step.Status == GameConstants.League.CLAIMED;
        var opened = FindOpenedLeague(preview.RewardInfo);
        // A reward that unlocks a tier pictures this league's stadium, one that unlocks a league
        // pictures that league's; other kinds get no picture.
        var pictured = preview.RewardInfo?.RewardKind == RewardKinds.LeagueTierUnlock ? League : opened;
        return new()
        {
            DisplayedLevel = index + 1,
            ClubSupporters = step.PointRequired,
            Value = opened != null ? Terms.Get(opened.FullNameLocalizationTerm) : preview.Label,
            RewardSprite = preview.Sprite,
            RewardPicture = pictured != null ? await LoadStadium(pictured) : null,
            RewardCardPackStickerSprite = preview.CardPackSticker,
            ClaimSoundEvent = preview.ClaimSoundEvent,
            IsClaimed = isClaimed,
            CurrentState = StateOf(index, isClaimed),
            ClaimLevelRewardsAction = place => Detached.Run(() => ClaimRewards(index, place, preview.RewardInfo)),
        };
    }

    LeagueConfig? FindOpenedLeague(RewardEntry? reward) =>
        reward?.RewardKind == RewardKinds.LeagueUnlock ? _leagues.Config.FindLeagueConfig(reward.RewardValue.Value) : null;

    /// <summary>
    /// Cuts a 4:3 piece over the full width, starting a tenth below the top: of 1200 by 1200 pixels
    /// it keeps 900 rows from row 120 on. A load that yields nothing gives null.
    /// </summary>
    async Task<IImage?> LoadStadium(LeagueConfig league) => await _cache.LoadTextureFromUrl(league.StadiumURL) is { PixelSize: var size } ground
        ? new CroppedBitmap(ground, new(0, size.Height / 10, size.Width, size.Width * 3 / 4))
        : null;

    /// <summary>
    /// Reach is tested before the claim, so a step beyond ReachedIndex is Locked whatever its
    /// status says. With ReachedIndex 2, index 3 is locked, and 0 to 2 are claimed or claimable.
    /// </summary>
    ClubProgressionRewardUI.State StateOf(int index, bool isClaimed) =>
        index > Prestige.ReachedIndex ? ClubProgressionRewardUI.State.Locked
        : isClaimed ? ClubProgressionRewardUI.State.Claimed
        : ClubProgressionRewardUI.State.Claimable;

    void Leave()
    {
        // Leaving now would destroy the view under a running claim, so the press is dropped.
        if (IsClaimingReward) return;
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_STOP");
        Detached.Run(() => _views.DestroyViewAsync(EViewKey.LeagueRewards));
        if (_param.CloseContext == LeagueRewardCloseContext.EndOfSeason)
        {
            _leagues.RewardsExitEndOfSeason = true;
            Detached.Run(() => _views.ShowViewAsync(EViewKey.QuickMatchExperience));
        }
        else Detached.Run(() => _views.ShowViewAsync(EViewKey.LeagueSquadBuilding, _param.SquadBuildingInfo ?? new()));
    }
}
