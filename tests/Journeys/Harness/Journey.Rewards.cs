using Velmora.Server.Rewards;

namespace Velmora.Tests;

// Rewards on the way. The journey's own server gives no welcome pack, unless its switch is set in "prepare".
public sealed partial class Journey
{
    /// <summary>Lets a bundle wait on the server, and the game hear of it.</summary>
    /// <returns>Its id.</returns>
    public async Task<string> Win(string kind, string source, params (string Kind, object Value)[] rewards)
    {
        var id = Guid.NewGuid().ToString();
        await Change(stored => stored.Bundles.Add(
            new RewardBundle(id, kind, source, [.. rewards.Select((reward, i) => new BundledReward($"{id}/{i}", reward.Kind, $"{reward.Value}"))])));
        await While(Get<RewardsService>().UpdatePendingRewards());
        return id;
    }

    /// <summary>From the popup with a pack, or from the pack itself, presses on until all its cards lie side by side.</summary>
    public async Task OpenPack()
    {
        await Until(() => Seen<RewardsPopupView>().Any(), "get a pack");
        await Until(() =>
        {
            if (Seen<PackOpeningSummaryView>().Any()) return true;
            Key(Avalonia.Input.Key.Enter);
            return false;
        }, "open the pack");
    }

    /// <summary>Opens a pack and leaves its cards.</summary>
    public async Task TakePack()
    {
        await OpenPack();
        await Until(() =>
        {
            if (Seen<PackOpeningSummaryView>().Any(cards => cards.IsOpen)) Key(Avalonia.Input.Key.Escape);
            return !Seen<PackOpeningSummaryView>().Any();
        }, "leave the new cards");
    }
}
