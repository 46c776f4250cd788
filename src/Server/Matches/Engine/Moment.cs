namespace Velmora.Server.Matches.Engine;

/// <summary>By the names that clients know.</summary>
public enum MomentKind { Goal, Save, Miss, YellowCard, RedCard, Injury }

/// <summary>Something that is worth telling.</summary>
/// <param name="Home">The side of <paramref name="Card"/>.</param>
/// <param name="Card">Who shoots, is booked or is hurt.</param>
/// <param name="Other">The keeper who faces the shot, or the opponent in the tackle.</param>
/// <param name="Shot">Only duels have one.</param>
public sealed record Moment(int Minute, MomentKind Kind, bool Home, string Card, string Other, Shot? Shot = null);

/// <summary>What stood against each other in a duel, bonuses included.</summary>
/// <param name="Assist">Who gave the last pass.</param>
/// <param name="HasBonus">A trait or a skill came into it, on either side.</param>
public sealed record Shot(int Attack, int Defense, string Assist, bool HasBonus)
{
    /// <summary>The shooter's, in percent. Single precision and this order, because clients show it so: 30 against 20 is 61.</summary>
    public int Chance => Attack + Defense == 0 ? 0 : (int)MathF.Ceiling((float)Attack / (Attack + Defense) * 100);
}
