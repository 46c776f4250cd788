namespace Velmora.Server.Rewards;

/// <summary>What a player has won for one thing and not claimed yet.</summary>
/// <param name="Kind">One of <see cref="BundleKind"/>.</param>
public sealed record RewardBundle(string Id, string Kind, string Source, IReadOnlyList<BundledReward> Rewards);

/// <param name="Value">An amount, a pack's key, or the id of what is unlocked.</param>
public sealed record BundledReward(string Id, string Kind, string Value);

/// <summary>What came out of a bought pack, for a client that asks again.</summary>
public sealed record OpenedPack(string Id, IReadOnlyList<string> Cards);
