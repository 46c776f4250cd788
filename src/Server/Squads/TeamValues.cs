using Velmora.Server.Cards;

namespace Velmora.Server.Squads;

/// <summary>What an eleven is worth. Clients get the two parts and add them up themselves.</summary>
/// <param name="Fresh">With rested legs.</param>
/// <param name="Fatigue">What tired legs do to each value: 0 or less.</param>
sealed record TeamValues(CardStats Fresh, int Fatigue)
{
    /// <summary>What decides a match.</summary>
    public CardStats Now => new(Fresh.Attack + Fatigue, Fresh.Defense + Fatigue, Fresh.Possession + Fatigue, Fresh.Pressing + Fatigue, Fresh.OverallRating + Fatigue);
}
