namespace Velmora.Server.Swaps;

/// <summary>One go at a swap. Its cards stay the player's own, to play or to sell, until it is completed.</summary>
/// <param name="Offer">The id of the <see cref="SwapOffer"/>.</param>
public sealed record SwapAttempt(string Id, int Offer)
{
    /// <summary>The ids of the cards in the order of their placing. Some may have been sold since.</summary>
    public List<string> Placed { get; init; } = [];

    public SwapReceipt? Receipt { get; set; }
}

/// <param name="Bundle">Holds the reward.</param>
/// <param name="Cards">As they were when they left.</param>
public sealed record SwapReceipt(DateTimeOffset Time, string Bundle, IReadOnlyList<Players.OwnedCard> Cards);
