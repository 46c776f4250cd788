/*
 * Plays the opening of a single card: the pack is torn, the card revealed, and the player's press
 * ends it.
 */
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Rewards;

/// <summary>Opens a pack with a single card.</summary>
public sealed class PackOpeningOneCardView : PackOpeningSequence
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Bus _bus = null!;

    protected override async Task Play(RewardData rewardData, bool showCollectionIcon)
    {
        // Returns before anything is unpacked, so PlaySequence simply ends.
        if (!rewardData.IsCardPack())
        {
            TinyLog.Error($"Cannot play one card sequence for reward {rewardData.CardPackKey}, less then one card received in the reward");
            return;
        }
        await Unpack(rewardData, showCollectionIcon);
        await Stage.Reveal(0);
        // The pause starts before the event goes out, so the opening already waits for a press
        // when the tutorial hears of it.
        var pause = Pause();
        if (!_player.GetFtueCompletionStatus()) _bus.Publish(new FtueCardPackOpeningEvent());
        await pause;
    }
}
