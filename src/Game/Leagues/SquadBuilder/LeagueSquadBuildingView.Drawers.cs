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
    Task<List<FootballersForTrait>?>? _activatingFootballers;

    Action? _openPreviousDrawer;

    public new SquadViewExpendableLeaguePanel? CurrentOpenedPanel => base.CurrentOpenedPanel as SquadViewExpendableLeaguePanel;

    public override void CloseDrawer()
    {
        if (IsDrawerPanelShown) _bus.Publish(GetCurrentStats());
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

    Task GetActivatingFootballersForTraits(LeagueTierConfig tier) => _activatingFootballers = _leagues.GetActivatingFootballersForTraits(tier.BoostTraitIds);

    /// <param name="asked">The demand that the drawer names; without one, the first that isn't met.</param>
    void OnRuleButtonClicked(BaseRequirement? asked = null)
    {
        if (_currentTierConfig is not { } tier || !TryOpen(_ruleDrawer, () => OnRuleButtonClicked(asked))) return;
        _leagues.ReserveMeetTierRequirements(tier.Id, out var reserves);
        Detached.Run(() => _ruleDrawer.Init([.. reserves.Distinct()], tier.TierNumber, _squadPlayersMeetingRequirement.Count, _meetRequirement, -1, null, CountryCode));
        HighlightSquadFootballers(_squadPlayersMeetingRequirement);
        if ((asked ?? RequirementButtons.FirstOrDefault(button => button is { Requirement: not null, IsFulfilled: false })?.Requirement) is not { } named) return;
        named.MeetRequirement(_player.GetFootballerSquad(), out _);
        _ruleDrawer.ShowCondition(Terms.Get(named.LocTerm, [("COUNTRY_VALUE", named.CountryAdjValue), .. named.Parameters]));
    }

    void OnTraitBoostButtonClicked(TraitConfig trait, bool isFulfilled, int multiplier)
    {
        if (_activatingFootballers is not { IsCompletedSuccessfully: true } answer) return;
        if (!TryOpen(_boostedTraitsDrawer, () => OnTraitBoostButtonClicked(trait, isFulfilled, multiplier))) return;
        Detached.Run(async () =>
        {
            var activating = await answer;
            var inSquad = _leagues.GetFootballersInSquadForTrait(activating, trait.Id);
            HighlightSquadFootballers(inSquad);
            UpdateTopBarStatWithActiveTrait(trait.Id, isFulfilled);
            await _boostedTraitsDrawer.Init(
                _leagues.GetFootballersInReserveForTrait(activating, trait.Id), _currentTierConfig!.TierNumber, inSquad.Count, isFulfilled, multiplier, trait, CountryCode);
        });
    }

    bool TryOpen(SquadViewExpendableLeaguePanel drawer, Action openAgain)
    {
        OpenDrawer(drawer);
        _openPreviousDrawer = openAgain;
        return CurrentOpenedPanel == drawer;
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
