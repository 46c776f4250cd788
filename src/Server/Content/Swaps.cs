namespace Velmora.Server.Content;

/// <summary>Cards given up for something better.</summary>
/// <param name="Id">From 1 to 99.</param>
/// <param name="Key">Names its terms.</param>
/// <param name="Repeats">How often a player may make it in one week.</param>
/// <param name="Asks">One card may count for several.</param>
/// <param name="Gives">One of them: the next whenever the weeks begin anew.</param>
public sealed record Swap(int Id, string Key, string Difficulty, int Repeats, int Cards, Ask[] Asks, Reward[] Gives);

/// <param name="Weeks">The ids of each week's swaps. After the last comes the first.</param>
public sealed record SwapTable(Swap[] Swaps, int[][] Weeks);
