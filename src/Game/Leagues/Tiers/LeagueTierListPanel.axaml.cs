/*
 * Lists the demands of the next tier, lets the player look at the cards that match one of them,
 * and carries out the upgrade. The owner calls Init, then Open; SetUpgradeAvailable may follow at
 * any time. A press on Upgrade runs Climb, which waits for the server, plays the ceremony and ends
 * in Leave, as the Close button does. Leave hides the panel and reports through the callback given
 * to Init. The flag _upgradeClicked holds off the other actions while a climb runs.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>What the selected league's next tier asks for, and the climb to it. It covers the stage.</summary>
public partial class LeagueTierListPanel : UserControl
{
    const string IsFulfilled = nameof(IsFulfilled), InfoOn = nameof(InfoOn);

    [Inject] readonly PlayerStore.PlayerManager _player = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly StoreRatingService _rating = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Frames _frames = null!;

    Action<bool, int>? _closeCallback;
    List<BaseRequirement> _requirements = [];
    /// <summary>
    /// Stays true after a climb until the next Init. While it is set, a second press, Close, the
    /// card view and a late SetUpgradeAvailable do nothing.
    /// </summary>
    bool _upgradeClicked;

    public LeagueTierListPanel()
    {
        InitializeComponent();
        Upgrade.Click += (_, _) => Detached.Run(Climb);
        CloseInfo.Click += (_, _) => HideInfo();
        Close.Click += (_, _) =>
        {
            if (!_upgradeClicked) Leave(false, _leagues.SelectedTierId);
        };
    }

    /// <summary>From the press to the end of the ceremony.</summary>
    public bool IsClimbing => IsVisible && _upgradeClicked;

    /// <param name="closeCallback">Hears whether the player has climbed, and the id of the tier in which he is now.</param>
    /// <param name="nextTierUnlocked">He has won its key.</param>
    public void Init(
        int nextTierNumber, Action<bool, int>? closeCallback, IEnumerable<BaseRequirement> requirements, IReadOnlyList<UserFootballer> collection,
        bool upgradeAvailable, bool nextTierUnlocked)
    {
        (_closeCallback, _upgradeClicked, _requirements) = (closeCallback, false, [.. requirements]);
        Rows.Children.Clear();
        foreach (var requirement in _requirements) AddRow(requirement, collection);
        // The first season reward that both unlocks a tier and costs points tells the price of the
        // key. Without one, the row gets null and shows its text without points.
        var key = _leagues.GetTierConfig(_leagues.SelectedTierId)?.SeasonRewards.Find(reward => reward is { UnlockedTierId: >= 0, PointRequired: > 0 });
        KeyRow.Init(nextTierUnlocked, nextTierNumber, key?.PointRequired);
        UpgradeText.SetTerm("Leagues/BTN/Upgrade_Tier", ("PARAM_VALUE", nextTierNumber));
        if (_leagues.GetCurrentLeagueProgression() is { PlayedMatches: > 0, SeasonMatches.Count: > 0 and var left })
            RewardText.SetTerm("Leagues/Tiers/Reward_MidSeason", ("PARAM_VALUE", nextTierNumber), ("AMOUNT_VALUE", left));
        else RewardText.SetTerm("Leagues/Tiers/Reward", ("PARAM_VALUE", nextTierNumber));
        // Has to come after the assignment at the top: with the old _upgradeClicked it could
        // return at once, and with the old _requirements it would test the wrong tier.
        SetUpgradeAvailable(upgradeAvailable);
        // Without a league the rows and the button are already right, while name, stadium and
        // crest keep what they had.
        if (_leagues.CurrentLeague is not { } league) return;
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        Ground.Club = league.StadiumURL;
        Detached.Run(() => TierIcon.InitAsync(nextTierNumber, league.CountryCode));
    }

    /// <summary>The server's word may come while the list is open. Its last one may be older than the sale of a card.</summary>
    public void SetUpgradeAvailable(bool isAvailable)
    {
        if (_upgradeClicked) return;
        // Card demands are tested again on the cards held now, so a true from the server turns
        // false once a needed card is gone. A false stays false, and demands that don't concern
        // cards rest on the server's word.
        isAvailable &= _requirements.TrueForAll(requirement => !requirement.IsCardRequirement || requirement.MeetRequirement(_player.UserFootballers, out _));
        Upgrade.IsEnabled = isAvailable;
        Classes.Set(IsFulfilled, isAvailable);
    }

    public void Open()
    {
        IsVisible = true;
        Detached.Run(() => _frames.TweenAsync(0, 1, Durations.Quick, share => Opacity = share, token: this.LifetimeToken()));
    }

    void AddRow(BaseRequirement requirement, IReadOnlyList<UserFootballer> collection)
    {
        var row = _instantiator.Instantiate<SquadRequirementInfo>();
        row.Init(requirement.MeetRequirement(collection, out var matching), requirement, matching, showInfoButton: true);
        row.InfoButtonClicked += ShowInfo;
        Rows.Children.Add(row);
    }

    async Task Climb()
    {
        if (_upgradeClicked) return;
        _upgradeClicked = true;
        var climb = Upgrade.WhileBusy(_leagues.UpgradeLeagueTier);
        // Ends at the answer or after the delay, whichever is first; the request itself runs on
        // and is awaited below.
        await Task.WhenAny(climb, _frames.Delay(Durations.Reveal.TotalSeconds));
        // on a slow line he reads that he waits
        if (!climb.IsCompleted) UpgradeText.SetTerm("Common/Loading");
        var tierId = await climb;
        // An id of -1 means that the upgrade failed. Then no ceremony plays, and the callback
        // hears the tier that is still selected.
        var hasClimbed = tierId != -1;
        if (hasClimbed) await Ceremony.Play(TierIcon.TierNumber, TierIcon.CountryCode, Ground.Club);
        else _toasts.ShowNotification(new(ToastNotificationType.Error, "Leagues/Tiers/Failed"));
        // The panel may have been taken down during the waits above.
        if (!this.IsAlive()) return;
        Leave(hasClimbed, hasClimbed ? tierId : _leagues.SelectedTierId);
        if (_player.GetFtueCompletionStatus()) _rating.TryShowRatePopup();
    }

    void Leave(bool success, int tierId)
    {
        HideInfo();
        // Hidden before the callback runs, so a callback that asks IsClimbing gets false although
        // _upgradeClicked is still set.
        IsVisible = false;
        _closeCallback?.Invoke(success, tierId);
    }

    /// <summary>As many places as the requirement asks for, the best cards first.</summary>
    void ShowInfo(SquadRequirementInfo row)
    {
        if (_upgradeClicked || row.Requirement is not { } requirement) return;
        // Gives back the cards of the row shown before; otherwise the new places would be added to
        // the old ones.
        HideInfo();
        Classes.Set(InfoOn, true);
        InfoTitle.Init(row.IsFulfilled, requirement, row.Footballers, showInfoButton: false);
        var best = row.Footballers.OrderByDescending(footballer => footballer.CardData.OverallRating).ToList();
        // With 3 asked and 2 matching cards, the third place gets null and shows an empty plate.
        // An amount that isn't a whole number gives no places.
        foreach (var place in Enumerable.Range(0, int.TryParse(requirement.AmountValue, out var asked) ? asked : 0))
        {
            var card = _instantiator.Instantiate<SquadRequirementCardInfo>();
            Cards.Children.Add(card);
            card.Init(best.ElementAtOrDefault(place), TierIcon.CountryCode ?? "");
        }
    }

    void HideInfo()
    {
        Classes.Set(InfoOn, false);
        // the cards go back to their pool, and must not be destroyed with their places
        foreach (var place in Cards.Children.Cast<SquadRequirementCardInfo>()) place.Dispose();
        Cards.Children.Clear();
    }
}
