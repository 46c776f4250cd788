using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Rewards;

/// <summary>The opening of a pack from end to end: the cards one by one with the best last, then all side by side.</summary>
public sealed class PackOpening(
    PlayerManager player, ClientGameStateService clientState, CollectionService collections, FtueMarkers markers,
    UnseenRewards unseen, IViewService views, ISceneObjectInstantiator instantiator, Bus bus)
{
    /// <summary>The cards are the player's already; this only shows them. It sorts them, the lowest first.</summary>
    /// <param name="place">Covers the stage.</param>
    public async Task OpenPack(RewardData data, Panel place, bool fromShop, CancellationToken token)
    {
        SortInPlace(data.CardPackCards);
        var sequence = instantiator.Instantiate<PackOpeningSequencePlayer>();
        place.Children.Add(sequence);
        try
        {
            collections.CheckForDiscoveredSet(data.CardPackCards, fromShop);
            Detached.Run(() => player.RefreshPlayerReserve());
            await sequence.Initialize(data);
            bus.Publish(new OpenedPack());
            var showCollectionIcon = player.GetFtueCompletionStatus() || await PrepareTutorial(data.CardPackCards);
            await sequence.PlaySequence(data, showCollectionIcon).WaitAsync(token);
            token.ThrowIfCancellationRequested();
            unseen.Forget(data);
            if (!views.IsOpen(EViewKey.QuickMatchExperience)) await ShowSummary(data, sequence, token);
        }
        finally
        {
            sequence.Destroy();
        }
        if (!player.GetFtueCompletionStatus()) bus.Publish(new StartFtueCollectionSetEvent());
    }

    /// <summary>Equal cards keep their order.</summary>
    static void SortInPlace(List<CardData> cards)
    {
        foreach (var (place, card) in cards.OrderBy(card => card.OverallRating).ToList().Index()) cards[place] = card;
    }

    /// <summary>The best card of the first pack is the star of whom the tutorial speaks, also for who has picked one that he doesn't own.</summary>
    /// <returns>Whether the player knows the album's mark already.</returns>
    async Task<bool> PrepareTutorial(List<CardData> cards)
    {
        var hasStar = cards.Concat(player.UserFootballers.Select(owned => owned.CardData)).Any(markers.IsStar);
        if (!hasStar && cards.MaxBy(card => card.OverallRating) is { } star) markers.SetStar(star.CardName, star.PrimaryPitchArea);
        return (await clientState.GetClientGameState())?.FtueCollectionSetIntroduced ?? true;
    }

    async Task ShowSummary(RewardData data, PackOpeningSequencePlayer sequence, CancellationToken token)
    {
        if (await views.ShowViewAsync(EViewKey.PackOpeningSummaryPopup, new PackOpeningSummaryView.Info(data, Close), token) is not { } summary) return;
        sequence.Destroy();
        using (token.Register(Close)) await summary.Closed.WaitAsync(token);

        void Close() => Detached.Run(() => views.DestroyViewAsync(EViewKey.PackOpeningSummaryPopup));
    }
}
