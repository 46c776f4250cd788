/*
 * Answers one named situation by asking the live services and the open views at the moment of the
 * call. IsMet picks the question by Situation, and the small helpers below it settle what counts
 * as shown, as a star, as the next tier or as affordable. Nothing is remembered between calls, so
 * an answer can turn from yes to no as views close or the player's state changes.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

public enum ESituation
{
    NobodyIsSignedIn,

    /// <summary>No step runs, no failure is being told, and all open views are quiet.</summary>
    AllIsQuiet,
    SquadIsShown,
    StaminaIsShown,
    StarIsOnTheBench,

    /// <summary>The open inspector offers to bring the star on with one press.</summary>
    StarIsProposed,
    NextTierIsUnlocked,
    FirstPackCanBeBought,
    FirstPrestigeRewardWaits,
    EnglandIsShut,
    AClubLevelIsBeingClaimed,
    ADrillIsDone,
}

/// <summary>Asks the game itself whether a lesson can be had. A marker can't tell: the game may have been closed between a deed and its marker.</summary>
public sealed class SituationRequirement : FtueRequirement
{
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly VelmoraApplicationErrorService _errors = null!;
    [Inject] readonly FtueMarkers _markers = null!;

    public required ESituation Situation { get; init; }

    /// <summary>
    /// The league's squad view goes first; the general one is asked only when that isn't open.
    /// </summary>
    SquadBuildingView? Squad => Shown<SquadBuildingView>(EViewKey.LeagueSquadBuilding) ?? Shown<SquadBuildingView>(EViewKey.Squad);

    /// <summary>
    /// Views or data that aren't there give no, except that absent user details are just what
    /// NobodyIsSignedIn looks for. The prestige case looks at the first reward alone. ADrillIsDone
    /// is the fallback, so a new situation needs its own case above it, or it would be answered as
    /// a drill.
    /// </summary>
    public override bool IsMet() => Situation switch
    {
        ESituation.NobodyIsSignedIn => _player.GetUserDetails() == null,
        ESituation.AllIsQuiet => !_tutorial.IsActive && !_errors.IsHandling && _views.IsQuiet,
        ESituation.SquadIsShown => Squad != null,
        ESituation.StaminaIsShown => Squad?.IsStaminaOverlayOpen == true,
        ESituation.StarIsOnTheBench => _player.UserFootballers.Any(IsStar) && !_player.GetFootballerSquad().Any(IsStar),
        ESituation.StarIsProposed => Shown<CardInspectorView>(EViewKey.CardInspector)?.QuickSwap is { } proposed && IsStar(proposed),
        ESituation.NextTierIsUnlocked => IsNextTierUnlocked(),
        ESituation.FirstPackCanBeBought => _shop.SpecialOffersPackShop.Any(CanBeBought),
        ESituation.FirstPrestigeRewardWaits => _leagues.CurrentLeague?.LeagueRewards is [{ Status: GameConstants.League.COMPLETED }, ..],
        ESituation.EnglandIsShut => !_leagues.IsLeagueUnlocked(0),
        ESituation.AClubLevelIsBeingClaimed => Shown<ClubProgressionView>(EViewKey.ClubProgression) is { IsClaiming: true },
        _ => Shown<DailyDrillsView>(EViewKey.DailyDrills)?.GetCompletedTaskTransform() != null,
    };

    bool IsStar(UserFootballer footballer) => _markers.IsStar(footballer.CardData);

    /// <summary>
    /// Skips to the selected tier and takes the one after it: with tiers 1, 2, 3 and 2 selected, it
    /// asks about 3. With the last tier selected, or the selected one not in this league, nothing
    /// is left to ask about.
    /// </summary>
    bool IsNextTierUnlocked() =>
        _leagues.CurrentLeague?.Tiers.SkipWhile(tier => tier.Id != _leagues.SelectedTierId).ElementAtOrDefault(1) is { } next && _leagues.IsTierUnlocked(next.Id);

    /// <summary>
    /// A balance equal to the price is enough: 100 buys a pack for 100.
    /// </summary>
    bool CanBeBought(CardPackShop pack) => pack.PackContent.MachineName == ShopService.TutorialPack && pack.Price <= _player.GetUserUserCurrency(pack.Currency);

    /// <summary>
    /// A view may be found and yet be closed, so both are checked.
    /// </summary>
    TView? Shown<TView>(EViewKey key) where TView : VelmoraBaseView => _views.TryGetView<TView>(key, out var view) && view.IsOpen ? view : null;
}
