/*
 * Loads cards in bulk and logs what memory and downloads they take. The two load actions differ
 * only in the list they build: the player's own cards, or a copy of one card per rarity for each
 * edition. Both hand it to Load, which shows the cards one after the other.
 */
using System.ComponentModel;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.DevTools;

public sealed class MemoryCheats(RemoteAssetManager remoteAssets, VelmoraPoolingService pools, PlayerManager player, Frames frames)
{
    /// <summary>
    /// Static, so that it can be read without this group; the option below writes straight through
    /// to it.
    /// </summary>
    public static float MinCardsLoadingDelay { get; set; }

    [Category("Memory")]
    public float ForceMinCardsLoadingDelay { get => MinCardsLoadingDelay; set => MinCardsLoadingDelay = value; }

    [Category("Memory")]
    public void LogMemoryInfo()
    {
        MemoryUtils.LogMemoryInfo();
        AdminPanel.ClosePanel();
    }

    [Category("Memory")]
    public Task LoadAllPlayerCards() => Load([.. player.UserFootballers.Select(footballer => footballer.CardData)]);

    /// <summary>Every edition in every rarity.</summary>
    [Category("Memory")]
    public Task LoadAllExistingCards() =>
        Load([.. EditionLook.Names.SelectMany(edition => DebugCardMocks.GetCards().DistinctBy(card => card.Rarity).Select(card => card.CopyAs(edition)))]);

    [Category("Memory")]
    public void LogCatalogCache()
    {
        foreach (var edition in EditionLook.Names)
        {
            var bytes = remoteAssets.GetDownloadSize([edition]);
            // The shift by 20 divides by 1,048,576 and drops the rest: 5,000,000 bytes show as 4
            // MB.
            EngineLog.Log($"Edition {edition}: {bytes} bytes ({bytes >> 20} MB) to download");
        }
    }

    async Task Load(List<CardData> cards)
    {
        foreach (var card in cards)
        {
            ICardComponent[] widgets = [pools.GetCardInstance(GameConstants.Cards.LITE_CARD), pools.GetCardInstance(GameConstants.Cards.BEAUTY_CARD)];
            foreach (var widget in widgets) widget.SetData(card);
            // The widgets keep the card for a frame before they go back. As they are released
            // before the next card, one load holds two at a time, however long the list is.
            await frames.Next();
            foreach (var widget in widgets) widget.ReleaseToPool();
        }
        EngineLog.Log($"Loaded {cards.Count} cards");
    }
}
