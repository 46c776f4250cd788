/*
 * Turns presses in home's middle into a change of game state or a panel over home. Play and the
 * squad's button meet in Enter, which checks CanAct, marks the league as seen and selects it
 * before the state changes. A press on the chosen league opens the tier list, which borrows the
 * bars until it closes and reloads the league after a climb. A card opens the inspector, and home
 * is hidden while that is open.
 */
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The player wants to see his squad's stamina from home.</summary>
public readonly record struct HomeScreenStaminaTappedEvent;

/// <summary>Where a press in home's middle leads.</summary>
public partial class HomeLeaguePanel
{
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;

    /// <summary>
    /// Holds the top and tab bars hidden while the tier list lies over home; closing the list, or
    /// disposing this panel, gives them back.
    /// </summary>
    readonly Bag _borrowedBars = new();

    /// <summary>The window can close while the player looks at the league.</summary>
    bool CanAct => _home.ReadyToPlay && Squad != null && _selected?.LeagueConfig.IsTimeLocked(_time.GetServerTime()) != true;

    void OnPlay()
    {
        // Without leagues there is no progression, so play takes this way too, and Enter leads to
        // the club's squad.
        if (FindSquad() is not { } squad || Progression is not { } progression || _leagues.GetTierConfig(progression.CurrentTier) is not { } tier)
        {
            Enter(null);
            return;
        }
        var way = WherePlayLeads(tier, squad, progression);
        // cards have healed since the button got its words: it says first what it does
        if (PlayLeague.IsAvailable == (way == EQuickMatchRedirect.PlayOrResumeSeason)) Enter(new(way));
        else Reload();
    }

    /// <summary>
    /// Load asks the same question to set the button's words, which lets OnPlay see whether they
    /// still hold.
    /// </summary>
    EQuickMatchRedirect WherePlayLeads(LeagueTierConfig tier, UserSquad squad, LeagueProgression progression) =>
        HomeLeagueRules.Redirect(FindUnmet(tier, squad) == null, _player.SquadContainsInjuredPlayer(squad.Id), progression.PlayedMatches, tier.TotalMatchPerSeason);

    /// <param name="info">Without it the player comes to the league's squad.</param>
    void Enter(QuickMatchGameStateInfo? info)
    {
        if (!CanAct) return;
        _player.LastSquadEntryPoint = ESquadEntryPoint.MainMenu;
        // A squad is shown but no league is chosen: that happens only where home runs without
        // leagues.
        if (_selected == null)
        {
            Go(EGameState.Squad);
            return;
        }
        _selected.SetAsSeen();
        // The league, the info and the flag are all set before the state changes, so that they are
        // in place when it begins.
        SelectLeague(_selected.LeagueConfig);
        (_leagues.QuickMatchGameStateInfo, _leagues.SkipWorldMap) = (info, true);
        Go(EGameState.QuickMatch);
    }

    void OnShowLeagueSelectionButtonClick()
    {
        _leagues.SkipWorldMap = false;
        Go(EGameState.QuickMatch);
    }

    void OnStaminaButtonClick()
    {
        if (!CanAct) return;
        _bus.Publish(new HomeScreenStaminaTappedEvent());
        // CanAct has made sure of Squad, which steps in when FindSquad has nothing to go by, as
        // without leagues.
        _home.Cover<TeamStaminaRefillPanel>().Show(FindSquad() ?? Squad!);
    }

    /// <summary>A locked league leads to the club level that opens it; the chosen one, pressed again, to its next tier.</summary>
    void OnLeagueClicked(HomeLeagueElement element)
    {
        var league = element.LeagueConfig;
        // Squad must be there as well, so a chosen league that is still loading doesn't open its
        // tier list.
        if (element == _selected && Squad != null && league.IsOpenNow(_time.GetServerTime()))
        {
            SelectLeague(league);
            ShowTierUpgradePanel(element);
        }
        else if (!_leagues.IsLeagueUnlocked(league) && league.InitialUnlockRequirement is { } opens) _club.OpenAt(opens.ObjectiveTarget);
    }

    void ShowTierUpgradePanel(HomeLeagueElement element)
    {
        var leagueId = element.LeagueConfig.Id;
        // At the top tier there is no next one, and the press does nothing more.
        if (Progression is not { } progression || _leagues.GetCurrentTierConfigForLeague(leagueId, isUnlocked: true) is not { } tier
            || !_leagues.Config.TryFindTierConfig(leagueId, tier.TierNumber + 1, out var next)) return;
        // Read once for the life of the list. A climb needs both this key and
        // CanUpgradeToNextTier, which is read again after the server's answer.
        var hasKey = progression.UnlockedTiers.Contains(next.Id);
        _bars.TopBarVisibility.Borrow(false).AddTo(_borrowedBars);
        _bars.TabBarVisibility.Borrow(false).AddTo(_borrowedBars);
        var panel = _home.Cover<LeagueTierListPanel>();
        panel.Init(next.TierNumber, OnClosed, next.Requirements, _player.UserFootballers, progression.CanUpgradeToNextTier && hasKey, hasKey);
        panel.Open();
        // cards have come and gone since the server last judged
        Detached.Run(async () =>
        {
            await _leagues.UpdateLeagueRequirementProgression();
            // The player may have closed the list during the wait, or another panel may have taken
            // its place.
            if (panel.IsAlive()) panel.SetUpgradeAvailable(progression.CanUpgradeToNextTier && hasKey);
        });

        void OnClosed(bool hasClimbed, int tierId)
        {
            panel.Destroy();
            _borrowedBars.Dispose();
            if (!hasClimbed) return;
            // the season that has ended with the old tier tells what it has brought
            if (progression.EndedSeason != null) Enter(new(EQuickMatchRedirect.PlayOrResumeSeason));
            // The league now stands in another tier, so its card, squad and button are loaded
            // afresh.
            OnForceRefresh(element);
        }
    }

    /// <summary>
    /// The carousel may hold an older copy, so the player's current footballer with that id goes
    /// first.
    /// </summary>
    void OnCardCarouselClicked(UserFootballer card) => Detached.Run(() => ShowCardInspector(_player.GetFootballerById(card.FootballerId) ?? card));

    async Task ShowCardInspector(UserFootballer card)
    {
        if (_views.IsOpen(EViewKey.CardInspector)) return;
        var inspector = await _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)
        {
            SelectedPitchArea = card.CardData.PrimaryPitchArea,
            FromCollectionState = true,
            OnCloseCallback = () =>
            {
                // The inspector may close after home has; only an open home is shown again, which
                // also reloads a squad that needs it.
                if (_home.IsOpen) _home.SetCanvasGroupActive(true);
            },
        });
        // Home is hidden only once the inspector is really open, so a view that fails to come
        // leaves home in sight.
        if (inspector?.IsOpen == true) _home.SetCanvasGroupActive(false);
    }

    /// <summary>
    /// Callers come here only with the chosen league, which is unlocked, hence the fixed
    /// isUnlocked.
    /// </summary>
    void SelectLeague(LeagueConfig league) => _leagues.SelectLeague(_regionId, league.Id, _leagues.GetCurrentTierIdForLeague(league.Id, isUnlocked: true));

    void Go(EGameState state) => Detached.Run(() => _states.SetStateAsync(state));
}
