using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>The reserves who would meet a demand or bring out a boosted trait. Those of the eleven who do already light up.</summary>
public sealed partial class LeagueSquadBuildingView
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;

    readonly SquadViewExpendableLeaguePanel _ruleDrawer = new(), _boostedTraitsDrawer = new();

    /// <summary>Who brings out each boosted trait; it ends with nothing when the server doesn't tell.</summary>
    Task<List<FootballersForTrait>?> _activatingFootballers = Task.FromResult<List<FootballersForTrait>?>(null);

    /// <summary>How many cards the player had when the server was asked for these.</summary>
    int _knownCards;

    Action? _fillDrawer, _openPreviousDrawer;

    public new SquadViewExpendableLeaguePanel? CurrentOpenedPanel => base.CurrentOpenedPanel as SquadViewExpendableLeaguePanel;

    public override void CloseDrawer()
    {
        base.CloseDrawer();
        _toasts.RemoveNotification(ToastNotificationType.DailyDealAlert);
    }

    /// <summary>Who looks through all reserves hears of today's pack, when it is this league's.</summary>
    protected override void OnDrawerButtonClicked()
    {
        if (CurrentOpenedPanel == _ruleDrawer && _leagues.CurrentLeague is { } league && league.Id == _shop.GetCurrentDailyDealsLeagueId())
        {
            if (_ruleDrawer.IsExpanded) _toasts.RemoveNotification(ToastNotificationType.DailyDealAlert);
            else _toasts.ShowNotification(new(ToastNotificationType.DailyDealAlert, "SquadsMenu/DailyDeal_Toast", ToastContentType.DailyDeal));
        }
        base.OnDrawerButtonClicked();
    }

    void AddLeagueDrawer(SquadViewExpendableLeaguePanel drawer)
    {
        Drawers.Children.Add(drawer);
        AddDrawer(drawer);
        drawer.CollectionUI.CardClicked += InitiateSwap;
    }

    /// <param name="asked">Without one it is the first that isn't met.</param>
    void OnRuleButtonClicked(BaseRequirement? asked = null)
    {
        if (_currentTierConfig is { } tier && (asked ?? _unmetRequirement) is { } demand) Open(_ruleDrawer, () => ShowWhoMeets(tier, demand));
    }

    void OnTraitBoostButtonClicked(TraitConfig trait, bool isFulfilled, int multiplier)
    {
        if (_activatingFootballers.IsCompleted) Open(_boostedTraitsDrawer, () => Detached.Run(() => ShowWhoBrings(trait, isFulfilled, multiplier)));
    }

    void Open(SquadViewExpendableLeaguePanel drawer, Action fill)
    {
        OpenDrawer(drawer);
        (_fillDrawer, _openPreviousDrawer) = (fill, () => Open(drawer, fill));
        if (CurrentOpenedPanel == drawer) fill();
    }

    void ShowWhoMeets(LeagueTierConfig tier, BaseRequirement demand)
    {
        demand.MeetRequirement(_player.GetFootballerReserve(excludeActiveSquad: true), out var reserves);
        // the last test is the one whose count its words tell
        var isMet = demand.MeetRequirement(_player.GetFootballerSquad(), out var inSquad);
        Detached.Run(() => _ruleDrawer.Init(reserves, tier.TierNumber, inSquad.Count, isMet, -1, null, CountryCode));
        _ruleDrawer.ShowCondition(Terms.Get(demand.LocTerm, demand.CountedParameters), hasFlag: demand is NationalityRequirement);
        HighlightSquadFootballers(inSquad);
    }

    async Task ShowWhoBrings(TraitConfig trait, bool isFulfilled, int multiplier)
    {
        var activating = await _activatingFootballers;
        if (CurrentOpenedPanel != _boostedTraitsDrawer) return;
        var inSquad = _leagues.GetFootballersInSquadForTrait(activating, trait.Id);
        HighlightSquadFootballers(inSquad);
        UpdateTopBarStatWithActiveTrait(trait.Id, isFulfilled);
        await _boostedTraitsDrawer.Init(
            _leagues.GetFootballersInReserveForTrait(activating, trait.Id), _currentTierConfig!.TierNumber, inSquad.Count, isFulfilled, multiplier, trait, CountryCode);
    }

    /// <summary>A bought pack's cards may come when the squad is back already, with a drawer open.</summary>
    void OnReserveUpdated()
    {
        if (_currentTierConfig is not { } tier || _player.UserFootballers.Count == _knownCards) return;
        AskWhoBringsTraits(tier);
        UpdateRequirementPlayers();
        if (CurrentOpenedPanel != null) _fillDrawer?.Invoke();
    }

    void AskWhoBringsTraits(LeagueTierConfig tier)
    {
        _knownCards = _player.UserFootballers.Count;
        _activatingFootballers = _leagues.GetActivatingFootballersForTraits(tier.BoostTraitIds);
    }

    /// <summary>The top bar tells what the trait is worth here: what it adds now, or in grey what it would add.</summary>
    void UpdateTopBarStatWithActiveTrait(int traitId, bool isActive)
    {
        if (!_squad.GetTacticalTraitModifiedStats(_currentTierConfig!.BoostTraitIds).TryGetValue(traitId, out var worth)) return;
        var now = GetCurrentStats();
        _bus.Publish(now with { Stats = FootballerCompare.CombineSquadTraitStats(now.Stats, worth, isActive), IsChange = !isActive, IsAffectingStat = isActive });
        if (isActive) _bus.Publish(GetCurrentStats() with { IsChange = true });
    }
}
