/*
 * Draws a card at random from either squad, and turns substitution pairs into the form that the
 * second half's query takes. Both squad methods pass their roster to GetRandomFootballer, an empty
 * one if there is no squad, so the result is null when there is nobody to draw.
 */
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Matches;

/// <summary>Draws the cards that a duel lacks, and words changes for the server.</summary>
public static class MatchUtil
{
    public enum ERandomFootballerMode
    {
        ALL = 0,
        GKP_ONLY = 1,
        ALL_EXCEPT_GKP = 2,
    }

    public static string? GetRandomPlayerFootballer(this PlayerManager player, ERandomFootballerMode mode) =>
        GetRandomFootballer(player.GetPlayerSquad()?.Roster ?? [], mode);

    public static string? GetRandomOpponentFootballer(this PlayerManager player, ERandomFootballerMode mode) =>
        GetRandomFootballer(player.GetOpponentSquad()?.Roster ?? [], mode);

    /// <summary>A footballer's id. Where nobody keeps the goal, anybody may be drawn.</summary>
    public static string? GetRandomFootballer(IReadOnlyList<SquadRosterEntry> roster, ERandomFootballerMode mode)
    {
        var keeper = roster.FirstOrDefault(entry => entry.PitchArea == nameof(EPitchAreaType.GK));
        // The keeper is taken without chance, so repeated calls on the same roster give the same
        // card.
        if (mode == ERandomFootballerMode.GKP_ONLY && keeper != null) return keeper.FootballerId;
        // Without a keeper this filter leaves nobody out. A roster of only the keeper has no
        // candidates left, which gives null.
        var candidates = mode == ERandomFootballerMode.ALL_EXCEPT_GKP ? [.. roster.Where(entry => entry != keeper)] : roster;
        return candidates.Count == 0 ? null : candidates[Random.Shared.Next(candidates.Count)].FootballerId;
    }

    /// <summary>For <see cref="GetSecondHalfTimeQuery"/>.</summary>
    public static List<SubstitutionData> ConvertSubstitutions(IEnumerable<SubPair>? pairs) =>
        [.. (pairs ?? []).Select(pair => new SubstitutionData(pair.FootballerIdA, pair.FootballerIdB))];
}
