namespace Velmora.Server.Cards;

/// <summary>The four stats and the rating of a card, or what is added to them.</summary>
sealed record CardStats(int Attack, int Defense, int Possession, int Pressing, int OverallRating);
