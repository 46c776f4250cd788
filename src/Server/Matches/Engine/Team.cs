using Velmora.Server.Cards;
using Velmora.Server.Content;

namespace Velmora.Server.Matches.Engine;

/// <summary>A card on the pitch.</summary>
/// <param name="Lane">Where it plays, not where it belongs.</param>
/// <param name="Attack">In a duel, with its bonus.</param>
/// <param name="Defense">In a duel, with its bonus.</param>
sealed record Actor(string Id, string Lane, DuelStat Attack, DuelStat Defense);

/// <param name="Bonus">From the side's best trait and the card's latest skill.</param>
readonly record struct DuelStat(int Plain, int Bonus)
{
    public int Total => Plain + Bonus;

    public DuelStat With(int more) => new(Plain, Bonus + more);
}

/// <summary>A side as it goes into a half: one in goal, and at least six before him.</summary>
/// <param name="Values">With all boosts in them.</param>
sealed record Team(CardStats Values, IReadOnlyList<Actor> Eleven)
{
    public double Strength => (Values.Attack + Values.Defense + Values.Possession + Values.Pressing) / 4.0;

    /// <summary>The side gets more chances by it, and each card is better in its duels.</summary>
    public Team With(StatBoost boost) => new(
        new(Values.Attack + boost.Attack, Values.Defense + boost.Defense, Values.Possession + boost.Possession, Values.Pressing + boost.Pressing, Values.OverallRating),
        [.. Eleven.Select(card => card with { Attack = card.Attack.With(boost.Attack), Defense = card.Defense.With(boost.Defense) })]);
}
