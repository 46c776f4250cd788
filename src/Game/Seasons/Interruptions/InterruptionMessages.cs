using Velmora.Game.Backend;

namespace Velmora.Game.Seasons;

/// <summary>The first three tactics that the player was offered. The third is the dearest.</summary>
public readonly record struct TacticChoices(string Choice1, string Choice2, string Choice3, string Choice3Currency, int Choice3Price, bool Choice3Locked = false)
{
    public static TacticChoices Of(List<AvailableTacticsForPlayer> offered)
    {
        var price = offered.ElementAtOrDefault(2)?.Price;
        return new(Name(0), Name(1), Name(2), $"{price?.Currency}", price?.Price ?? 0);

        string Name(int place) => offered.ElementAtOrDefault(place)?.Name ?? "";
    }
}

public readonly record struct LeagueOpponentTacticViewedAnalyticEvent(TacticChoices Choices);

public readonly record struct LeagueOpponentTacticResolvedAnalyticEvent(TacticChoices Choices, string PlayerChoice);

/// <param name="Tier">The tier's id.</param>
/// <param name="LeaguePoints">What the free kick asked for.</param>
/// <param name="PlayerTapped">False when the time ran out.</param>
public readonly record struct LeagueFreeKickAnalyticEvent(string Name, int Tier, int LeaguePoints, string RewardType, int RewardAmount, bool PlayerTapped);
