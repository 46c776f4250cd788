using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.GameStates;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Cards that go into sets, and sets that come to light.</summary>
public sealed partial class CollectionService
{
    /// <summary>None when the server hasn't taken the card; the player has then been told.</summary>
    public async Task<PlaceCardToCollectionSet?> PlaceCardToCollectionSet(Set set, UserFootballer footballer)
    {
        var before = CompletedCardsOf(set.Id);
        if (await Ask(set.Id, footballer, leaving: null) is not { } placement) return null;
        Move(footballer, set.Id, isComing: true);
        if (!TryGetUserProgressionSet(set.Id, out var progress)) return placement;
        // a progress that came meanwhile may have counted it already
        progress.CompletedCards = Math.Max(progress.CompletedCards, before + 1);
        var card = footballer.CardData;
        _bus.Publish(new CardPlacedAnalyticEvent(
            set.SetName, card.CardName, card.ApplicableCollectionSetIds.Count, card.OverallRating, card.Player.Country, card.Player.Position,
            card.PrimaryPitchArea.ToString(), progress.CompletedCards, progress.MissingCards));
        return placement;
    }

    /// <summary>False when the set stays as it was; the player has then been told.</summary>
    public async Task<bool> ReplaceCardToCollectionSet(int setId, UserFootballer userFootballerToReplaceWith, UserFootballer userFootballerInSet)
    {
        if (await Ask(setId, userFootballerToReplaceWith, userFootballerInSet) == null) return false;
        var (coming, leaving) = (userFootballerToReplaceWith.CardData, userFootballerInSet.CardData);
        var setsOfComing = coming.ApplicableCollectionSetIds.Count;
        Move(userFootballerInSet, setId, isComing: false);
        Move(userFootballerToReplaceWith, setId, isComing: true);
        _bus.Publish(new RefreshUserFootballerData([userFootballerToReplaceWith, userFootballerInSet]));
        _bus.Publish(new ReplacedCard(userFootballerToReplaceWith, userFootballerInSet));
        _toasts.ShowNotification(new(ToastNotificationType.ReplaceCard, "CollectionBoard/Replaced", Delay: 4, Data: coming.CardName));
        if (TryGetSetFromSetId(setId, out var set) && TryGetUserProgressionSet(setId, out var progress))
            _bus.Publish(new CardReplacedAnalyticEvent(
                set.SetName, coming.CardName, leaving.CardName, setsOfComing, leaving.ApplicableCollectionSetIds.Count, coming.OverallRating, leaving.OverallRating,
                progress.CompletedCards, progress.MissingCards));
        return true;
    }

    /// <summary>New cards may fit sets that the player hasn't seen yet.</summary>
    /// <param name="fromShop">The progress is only asked for when he leaves the shop.</param>
    public void CheckForDiscoveredSet(IReadOnlyList<CardData> cards, bool fromShop)
    {
        var found = cards.SelectMany(card => card.ApplicableCollectionSetIds, (card, setId) => (card, setId)).Where(fit => !_discoveredSets.ContainsKey(fit.setId)).ToList();
        if (found.Count == 0) return;
        var location = _player.GetFtueCompletionStatus() ? $"{(GameStateUtils.VelmoraGameStateService as VelmoraGameStateService)?.LastGameState}" : "FTUE League";
        foreach (var (card, setId) in found)
        {
            if (!TryGetSetFromSetId(setId, out var set)) continue;
            // the marks on the cards count it at once
            _discoveredSets.TryAdd(setId, new() { Id = setId, RequiredCards = set.AmountOfCards });
            _bus.Publish(new CollectionSetDiscoveredAnalyticEvent(
                set.SetName, location, "New Card", card.ApplicableCollectionSetIds.Count, card.CardName, card.Player.Country, card.OverallRating));
        }
        _isDirty = true;
        if (!fromShop) Detached.Run(() => FetchCollectionUserProgression());
    }

    /// <param name="setName">Of the full set that has uncovered it.</param>
    public void SendNewDiscoveredSet(int setId, string setName)
    {
        if (TryGetSetFromSetId(setId, out var set))
            _bus.Publish(new CollectionSetDiscoveredAnalyticEvent(set.SetName, "Collection", "Set Completed", SetNameThatTriggeredTheDiscovery: setName));
    }

    public void ShowGeneralError() => _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError", Delay: 4));

    async Task<PlaceCardToCollectionSet?> Ask(int setId, UserFootballer coming, UserFootballer? leaving)
    {
        if (IsDebug)
        {
            _isDirty = true;
            return new() { CollectionSetId = setId };
        }
        var signOuts = _signOuts;
        var answer = await _queries.Send(new PlaceCardToCollectionSetQuery(setId, coming.CardData.UserCardId, leaving?.CardData.UserCardId));
        if (signOuts != _signOuts) return null;
        _isDirty = true;
        if (answer is { Data: { } placement, Errors: [] }) return placement;
        // the copy here may be what was wrong. Without an answer a dialog leads home, and leaving the album asks for all anew
        if (!answer.IsReached) return null;
        ShowGeneralError();
        await FetchCollectionUserProgression(updatePlayers: true);
        return null;
    }

    /// <summary>While a footballer lies in a set, none of his cards fits it. The store may hold a newer copy of the card than the caller.</summary>
    void Move(UserFootballer moved, int setId, bool isComing)
    {
        foreach (var twin in _player.UserFootballers.Where(footballer => DataUtil.AreFootballersDuplicates(footballer, moved)).Append(moved))
        {
            var card = twin.CardData;
            card.ApplicableCollectionSetIds.Remove(setId);
            if (!isComing) card.ApplicableCollectionSetIds.Add(setId);
            if (card.UserCardId == moved.CardData.UserCardId) card.CollectionSetId = isComing ? setId : null;
        }
    }
}
