namespace Velmora.Server.Content;

/// <param name="Hours">How long a deal lasts.</param>
/// <param name="Open">Cards of a deal that lie open; one of them is the top drop.</param>
/// <param name="Odds">Chances by bands of ratings.</param>
/// <param name="Coins">Prices by rarity. The top drop costs <paramref name="Tokens"/> instead.</param>
/// <param name="NeighbourMinutes">After this time a neighbour takes the gift of a player who is alone on his server.</param>
public sealed record ScoutRules(
    int Hours, int Open, int Locked, Dictionary<string, double> Odds, Dictionary<string, double> LockedOdds, Dictionary<string, double> TopOdds,
    Dictionary<string, int> Coins, Dictionary<string, int> Tokens, Dictionary<string, int> Gems, ScoutPrice Unlock, ScoutPrice Refresh,
    ScoutPoints Points, int TokensPerGift, int NeighbourMinutes, int TrackDays, Milestone[] Track, ScoutEvent Event);

public sealed record ScoutPrice(int Gems, int Tokens = 0);

public sealed record ScoutPoints(int Recruit, int Gift, int GiftClaimed, int Unlock);

/// <summary>In the last days of each round, the top drop and the locked cards are of this edition.</summary>
public sealed record ScoutEvent(int EveryDays, int Days, string Edition);
