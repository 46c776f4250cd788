using Velmora.Server.Cards;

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
}

/// <summary>A side as it goes into a half: one in goal, and at least six before him.</summary>
/// <param name="Values">With all boosts in them.</param>
sealed record Team(CardStats Values, IReadOnlyList<Actor> Eleven)
{
    public double Strength => (Values.Attack + Values.Defense + Values.Possession + Values.Pressing) / 4.0;
}
