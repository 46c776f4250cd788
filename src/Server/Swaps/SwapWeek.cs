using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Swaps;

/// <summary>A swap as one week offers it, under an id that no other week has.</summary>
sealed record SwapOffer(int Id, Swap Swap, Reward Reward);

/// <summary>The swaps from one Monday to the next.</summary>
sealed record SwapWeek(int Number, SwapTable Table)
{
    const int IdsOfAWeek = 100;

    static readonly DateTimeOffset FirstMonday = DateTimeOffset.UnixEpoch.AddDays(4);

    public DateTimeOffset Start => FirstMonday.AddDays(7 * Number);

    public DateTimeOffset End => Start.AddDays(7);

    public IEnumerable<SwapOffer> Offers => Table.Swaps.Where(swap => Table.Weeks[Number % Table.Weeks.Length].Contains(swap.Id))
        .Select(swap => new SwapOffer(Number * IdsOfAWeek + swap.Id, swap, swap.Gives[Number / Table.Weeks.Length % swap.Gives.Length]));

    /// <summary>A clock that was set back doesn't bring back a week that the player has left behind.</summary>
    public static SwapWeek Of(Player player, DateTimeOffset now, SwapTable table) =>
        new(player.Swaps.Select(attempt => attempt.Offer / IdsOfAWeek).Append((now - FirstMonday).Days / 7).Max(), table);

    public SwapOffer? Find(int id) => Offers.FirstOrDefault(offer => offer.Id == id);
}
