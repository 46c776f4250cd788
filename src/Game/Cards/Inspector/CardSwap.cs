using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Cards;

/// <summary>The player has taken the swap that was proposed.</summary>
public readonly record struct QuickSwapAnalyticEvent;

/// <summary>The exchange of an inspected card with another: a card of the pitch leaves, one of a list comes on.</summary>
public sealed class CardSwap(CardInspectorViewInfo info, UserFootballer inspected, SquadService squad, SquadStateController squadState, PlayerManager player)
{
    public UserFootballer Inspected => inspected;

    public bool IsFromCollection => info.Place == null;

    /// <summary>A card of a list has no place to go to when it plays already, or is injured.</summary>
    public bool IsOffered => !info.FromCollectionState && (!IsFromCollection || !player.IsFootballerInSquad(inspected.FootballerId) && !player.IsInjured(inspected));

    public bool IsAtHalfTime => !IsFromCollection && info.Injury == null && squadState.IsHalfGame;

    public int SubstitutionsLeft => Math.Max(0, SquadService.HALF_TIME_NBR_SUBS_ALLOWED - squad.GetSubs().Count);

    public bool IsSentOff => info.Place?.IsSentOff == true;

    /// <summary>Who has come on at half time can go again: his place's change is made already.</summary>
    public bool IsAllowed => IsOffered && !IsSentOff && (!IsAtHalfTime || SubstitutionsLeft > 0 || squad.GetSubs().Any(sub => sub.FootballerIdB == inspected.FootballerId));

    /// <summary>The card of the quick swap. Of the cards that the player leafs through, each has its own.</summary>
    public UserFootballer? Proposition =>
        !IsAllowed || info.Injury != null ? null
        : IsFirstCard ? info.QuickSwapFromPitch
        : squad.TryGetQuickSwipeNextCardData(Area, inspected, isFromCollection: true);

    public IReadOnlyList<UserFootballer> Excluded => info.InjuredInMatch;

    public string? CountryCode => info.CountryCode;

    bool IsFirstCard => inspected.FootballerId == info.Entry.FootballerId;

    EPitchAreaType Area => IsFirstCard && info.SelectedPitchArea is { } area ? area : inspected.CardData.PrimaryPitchArea;

    public (UserFootballer Leaving, UserFootballer Coming) With(UserFootballer other) => IsFromCollection ? (other, inspected) : (inspected, other);

    /// <summary>The areas of the lane that the swap is about.</summary>
    public async Task<List<EPitchAreaType>> GetPositions() =>
    [
        .. (await squad.GetPitchAreas()).GetAreaTypeInLaneForPosition(DataUtil.ToPlace(Area))
            .Except([EPitchAreaType.AM, EPitchAreaType.DM]),
    ];

    /// <summary>The top bar shows what the swap would make of the team, and the caller hears it, unless something else is shown by then.</summary>
    public Task<SquadTeamStats?> UpdateStateBar(UserFootballer other) => squad.PreviewStatsUpdateFromInspectorSwap(null, With(other).Leaving, With(other).Coming);

    public Task ResetBarStatPreview() => squad.PreviewStatsUpdateFromInspectorSwap(null, null, null);

    /// <summary>False when the squad stays as it was.</summary>
    public async Task<bool> Make(UserFootballer other)
    {
        var (leaving, coming) = With(other);
        await squad.SquadCollectionSwap(
            leaving.FootballerId, coming.FootballerId, info.Place?.SlotIndex ?? -1, refreshSquad: false, isSubstitution: info.Injury == null);
        // the squad tells it best: of a save that has failed, only the answer may have been lost
        var isMade = player.IsFootballerInSquad(coming.FootballerId);
        // no pitch is shown that would ask for the new team values
        if (isMade && IsFromCollection) player.FlagPlayerSquadsToRefresh(coming.FootballerId);
        return isMade;
    }
}
