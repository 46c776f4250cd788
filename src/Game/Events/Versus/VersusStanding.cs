using Velmora.Game.Backend;

namespace Velmora.Game.Events;

/// <summary>What the event's screen makes of the two scores.</summary>
public static class VersusStanding
{
    const int BarWidth = 1140;

    /// <summary>The left side's part of the bar. No side ever looks lost.</summary>
    public static double GetShare(int left, int right) => left + right == 0 ? 0.5 : Math.Clamp(left / ((double)left + right), 0.4, 0.6);

    /// <summary>From the middle of the bar.</summary>
    public static int GetIndicatorX(double share) => (int)Math.Round(share * BarWidth - BarWidth / 2, MidpointRounding.ToEven);

    /// <summary>The pack whose look the prize has; empty for its own.</summary>
    public static string GetPackKey(VersusEventType edition, TeamSide side, bool hasWon) => (edition, side == TeamSide.Left) switch
    {
        (VersusEventType.DueloTorvane or VersusEventType.DueloXmas2024 or VersusEventType.DueloEnglandItaly, _) when hasWon => "",
        (VersusEventType.DueloTorvane, var isLeft) => isLeft ? "duelo_torvane_goat_lose" : "duelo_torvane_prodigy_lose",
        (VersusEventType.DueloXmas2024, var isLeft) => isLeft ? "duelo_xmas_north_lose" : "duelo_xmas_south_lose",
        (VersusEventType.DueloEnglandItaly, var isLeft) => isLeft ? "duelo_exi_loser_england" : "duelo_exi_loser_italy",
        (_, var isLeft) => isLeft ? "duelo_1_pack" : "duelo_2_pack",
    };
}
