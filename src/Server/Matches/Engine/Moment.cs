namespace Velmora.Server.Matches.Engine;

/// <summary>By the names that clients know.</summary>
public enum MomentKind { Goal, Save, Miss, YellowCard, RedCard, Injury }

/// <summary>Something that is worth telling.</summary>
/// <param name="Home">The side of <paramref name="Card"/>.</param>
/// <param name="Card">Who shoots, is booked or is hurt.</param>
/// <param name="Other">The keeper who faces the shot, or the opponent in the tackle.</param>
/// <param name="Shot">Only duels have one.</param>
public sealed record Moment(int Minute, MomentKind Kind, bool Home, string Card, string Other, Shot? Shot = null)
{
    /// <summary>Below this, clients show a duel without looking for bonuses.</summary>
    public const int BonusIntensity = 3;

    /// <summary>From 1 to 5. The crowd is heard before the shot, so it goes by what is at stake and not by the outcome.</summary>
    public int Intensity(Score before) => Shot is not { } shot
        ? Kind == MomentKind.RedCard ? 4 : 1
        : (shot.HasBonus ? BonusIntensity : 2) + (before.Lead(Home) is 0 or -1 ? 1 : 0) + (Minute >= 75 ? 1 : 0);
}

/// <summary>What stood against each other in a duel, bonuses included.</summary>
/// <param name="Assist">Who gave the last pass.</param>
/// <param name="HasBonus">A trait or a skill came into it, on either side.</param>
public sealed record Shot(int Attack, int Defense, string Assist, bool HasBonus)
{
    /// <summary>The shooter's, in percent. Single precision and this order, because clients show it so: 30 against 20 is 61.</summary>
    public int Chance => Attack + Defense == 0 ? 0 : (int)MathF.Ceiling((float)Attack / (Attack + Defense) * 100);
}
