/*
 * Decides whether the eleven may play and whether the next tier can be entered.
 * UpdateRequirementPlayers tests the card demands here, leaves the first failure in
 * _unmetRequirement and sets Play by it; OnPlayMatch repeats the test, then goes on or lists the
 * demands. The next tier's key also follows the server's answer, which UpdateRequirements asks
 * for, one request at a time, after the content is built or the squad's data change.
 * PopulateRequirements makes the buttons that the update methods refresh, so until it has run they
 * find none.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Squad;

namespace Velmora.Game.Leagues;

/// <summary>Holds the eleven against the tier's demands for cards: only they count for Play.</summary>
public sealed partial class LeagueSquadBuildingView
{
    static readonly TimeSpan CantStartBlockerTime = TimeSpan.FromSeconds(3);

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    /// <summary>
    /// Completed from the start, so the first question needn't wait.
    /// </summary>
    Task _requirementsAsked = Task.CompletedTask;

    /// <summary>The first of the demands that the eleven doesn't meet.</summary>
    BaseRequirement? _unmetRequirement;

    IEnumerable<SquadRequirementButton> RequirementButtons => _controls.Requirements.Children.Cast<SquadRequirementButton>();

    /// <summary>
    /// Without a tier there are none, hence nothing is unmet.
    /// </summary>
    IEnumerable<BaseRequirement> CardRequirements => _currentTierConfig?.Requirements.Where(requirement => requirement.IsCardRequirement) ?? [];

    protected override async Task BuildContent()
    {
        // a card may have risen in the inspector
        if (_currentTierConfig is { } tier) AskWhoBringsTraits(tier);
        await base.BuildContent();
        Detached.Run(UpdateRequirements);
    }

    protected override async Task UpdatePlayerInSquadData()
    {
        await base.UpdatePlayerInSquadData();
        Detached.Run(UpdateRequirements);
    }

    /// <summary>Only the server knows which traits a change has brought.</summary>
    protected override void OnTeamValuesChanged() => UpdateTraitButtons();

    protected override void InitTraitPanel()
    {
        if (GetUserSquad() is { } squad) TraitsPanel.Init(squad, _player.DiscoveredTraits, _currentTierConfig?.BoostTraitIds);
    }

    protected override void ShowConditions()
    {
        base.ShowConditions();
        foreach (var card in Pitch.CardList) LeagueUtils.ShowOrHideTierCrest(CountryCode, _leagues, card);
        UpdateRequirementPlayers();
        UpdateTraitButtons();
    }

    protected override void OnPlayMatch()
    {
        if (!HasBuiltSquad) return;
        // the inspector may have swapped a card a moment ago
        UpdateRequirementPlayers();
        if (_unmetRequirement == null) base.OnPlayMatch();
        else Detached.Run(StartRequirementBlockerAsync);
    }

    void PopulateRequirements(LeagueTierConfig tier)
    {
        foreach (var button in RequirementButtons.ToList()) button.Destroy();
        foreach (var requirement in CardRequirements)
        {
            var isMet = requirement.MeetRequirement(_player.GetFootballerSquad(), out _);
            AddButton(_ => OnRuleButtonClicked(requirement)).InitRequirement(requirement, isMet, CountryCode);
        }
        // This league's tiers get the demand buttons only, no trait boosts.
        if (tier.LeagueId == GameConstants.Ftue.FTUE_LEAGUE_ID) return;
        foreach (var boost in tier.BoostTraitIds)
            if (_squad.TryGetTraitConfig(boost.TraitId, out var trait))
                AddButton(button => OnTraitBoostButtonClicked(trait, button.IsFulfilled, boost.EffetMultiplier)).InitTraitBoost(trait, IsActive(trait), boost.EffetMultiplier);
    }

    SquadRequirementButton AddButton(Action<SquadRequirementButton> openDrawer)
    {
        var button = _instantiator.Instantiate<SquadRequirementButton>();
        // The button is handed over at the press, so a trait button's IsFulfilled is read as it
        // stands then, not as it was when the button was made.
        button.Click += (_, _) => openDrawer(button);
        _controls.Requirements.Children.Add(button);
        return button;
    }

    /// <summary>Whether the next tier can be entered is the server's to say.</summary>
    async Task UpdateRequirements()
    {
        if (_currentTierConfig == null) return;
        var closed = CloseCancellationToken;
        // the service drops a question while another is out, whose answer may be older than the newest card
        while (!_requirementsAsked.IsCompleted) await _requirementsAsked.WaitAsync(closed);
        // The field keeps the request itself, and only the wait ends on closing, so a later call
        // still sees a request that is under way. Each waiter tests again after waking, since
        // another may have asked meanwhile.
        await (_requirementsAsked = _leagues.UpdateLeagueRequirementProgression()).WaitAsync(closed);
        UpdateUnlockTierButton();
        _covers.TierList.SetUpgradeAvailable(CanClimb);
    }

    void UpdateRequirementPlayers()
    {
        var squad = _player.GetFootballerSquad();
        _unmetRequirement = null;
        foreach (var requirement in CardRequirements)
        {
            var isMet = requirement.MeetRequirement(squad, out _);
            var button = RequirementButtons.FirstOrDefault(one => one.Requirement == requirement);
            button?.UpdateRequirementValue();
            button?.SetIsFulfilled(isMet);
            // Only the first failure is kept: if the second and third demands fail, the second is
            // named, while the loop still updates the buttons of both.
            if (!isMet) _unmetRequirement ??= requirement;
        }
        var isInjured = _player.SquadContainsInjuredPlayer();
        // With all met, the first demand is named so that the text stays; it goes only when there
        // are no card demands.
        var (isReady, named) = (_unmetRequirement == null, _unmetRequirement ?? CardRequirements.FirstOrDefault());
        _controls.RequirementText.Init(named);
        _controls.RequirementText.IsVisible = named != null;
        _controls.PrepareSquad.IsVisible = !isReady;
        _controls.Play.SetInteractable(isReady);
        // An injury doesn't make Play uninteractable: it gets the state of a squad that isn't
        // ready, and the injury mark is shown.
        _controls.Play.UpdateButtonState(isReady && !isInjured, updateText: false);
        _controls.Play.Injury.IsVisible = isReady && isInjured;
        UpdateUnlockTierButton();
    }

    /// <summary>The next tier's key counts as one more demand.</summary>
    void UpdateUnlockTierButton()
    {
        if (_nextTierConfig is not { } next) return;
        var isMet = _leagues.CollectionMeetTierRequirement(next.Id, out var met);
        // With 2 of 3 demands met and the tier unlocked, it shows 3 of 4.
        _controls.UnlockTier.UpdateUnlockRequirements(met + (IsNextTierUnlocked ? 1 : 0), next.Requirements.Count + 1);
        // Without a progression the collection alone decides; otherwise CanClimb does.
        if (_leagues.GetCurrentLeagueProgression() == null ? isMet : CanClimb) _controls.UnlockTier.Unlock();
        else _controls.UnlockTier.Lock();
    }

    void UpdateTraitButtons()
    {
        foreach (var button in RequirementButtons)
            if (button.TraitConfig is { } trait)
                button.SetIsFulfilled(IsActive(trait));
    }

    /// <summary>
    /// Falls back on the player's squad when the view has none; without either, the trait is
    /// inactive.
    /// </summary>
    bool IsActive(TraitConfig trait) => (GetUserSquad() ?? _player.GetPlayerSquad())?.Traits.ActiveTraits.Exists(active => active.Id == trait.Id) == true;

    Task StartRequirementBlockerAsync()
    {
        // Rows are made afresh at each refused Play, so they match the present eleven; demands
        // that are met are listed as well.
        foreach (var row in _covers.ConditionRows.Children.ToList()) row.Destroy();
        foreach (var requirement in CardRequirements)
        {
            var row = _instantiator.Instantiate<SquadRequirementInfo>();
            row.Init(requirement.MeetRequirement(_player.GetFootballerSquad(), out var matching), requirement, matching, showInfoButton: false);
            _covers.ConditionRows.Children.Add(row);
        }
        return Animator.PlayAsync("PopupConditionIsActive", CantStartBlockerTime);
    }
}
