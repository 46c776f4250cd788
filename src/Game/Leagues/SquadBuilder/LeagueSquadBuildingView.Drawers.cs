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

    /// <summary>Who brings out each boosted trait, as the server has told it last.</summary>
    List<FootballersForTrait>? _activatingFootballers;

    Task? _activatingAsked;

    /// <summary>How many cards the player had when the server was asked.</summary>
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
        if (_activatingFootballers != null) Open(_boostedTraitsDrawer, () => ShowWhoBrings(trait, isFulfilled, multiplier));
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

    void ShowWhoBrings(TraitConfig trait, bool isFulfilled, int multiplier)
    {
        var inSquad = _leagues.GetFootballersInSquadForTrait(_activatingFootballers, trait.Id);
        HighlightSquadFootballers(inSquad);
        UpdateTopBarStatWithActiveTrait(trait.Id, isFulfilled);
        var reserves = _leagues.GetFootballersInReserveForTrait(_activatingFootballers, trait.Id);
        Detached.Run(() => _boostedTraitsDrawer.Init(reserves, _currentTierConfig!.TierNumber, inSquad.Count, isFulfilled, multiplier, trait, CountryCode));
    }

    /// <summary>A bought pack's cards may come when the squad is back already, with a drawer open.</summary>
    void OnReserveUpdated()
    {
        if (_currentTierConfig is not { } tier || _player.UserFootballers.Count == _knownCards) return;
        AskWhoBringsTraits(tier);
        UpdateRequirementPlayers();
        if (CurrentOpenedPanel == _ruleDrawer) _fillDrawer?.Invoke();
    }

    /// <summary>Until the answer comes, the last one holds; a drawer that shows it then follows.</summary>
    void AskWhoBringsTraits(LeagueTierConfig tier) => Detached.Run(async () =>
    {
        _knownCards = _player.UserFootballers.Count;
        var asked = _leagues.GetActivatingFootballersForTraits(tier.BoostTraitIds);
        _activatingAsked = asked;
        var answer = await asked;
        if (_activatingAsked != asked) return;
        _activatingFootballers = answer ?? _activatingFootballers ?? [];
        if (CurrentOpenedPanel == _boostedTraitsDrawer) _fillDrawer?.Invoke();
    });

    /// <summary>The top bar tells what the trait is worth here: what it adds now, or in grey what it would add.</summary>
    void UpdateTopBarStatWithActiveTrait(int traitId, bool isActive)
    {
        if (!_squad.GetTacticalTraitModifiedStats(_currentTierConfig!.BoostTraitIds).TryGetValue(traitId, out var worth)) return;
        var now = GetCurrentStats();
        _bus.Publish(now with { Stats = FootballerCompare.CombineSquadTraitStats(now.Stats, worth, isActive), IsChange = !isActive, IsAffectingStat = isActive });
        if (isActive) _bus.Publish(GetCurrentStats() with { IsChange = true });
    }
}
