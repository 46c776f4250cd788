namespace Velmora.Server.Content;

/// <param name="Odds">Chances by bands of ratings.</param>
public sealed record PackSlot(int Cards, Dictionary<string, double> Odds);

public sealed record Pack(string Key, string Name, string Sold, int? League, int Price, string? Currency, Filter? Of, PackSlot[] Slots);

public sealed record CoinPack(int Price, int Coins);

public sealed record PackTable(Pack[] Packs, CoinPack[] Coins, Dictionary<string, int> Sell);
