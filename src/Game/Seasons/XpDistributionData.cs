namespace Velmora.Game.Seasons;

/// <summary>What a card has earned in the season's matches, and the bounds of its level.</summary>
public sealed class XpDistributionData(string cardId)
{
    public string CardId => cardId;
    public int Xp { get; set; }
    public int MinXp { get; set; }
    public int MaxXp { get; set; }
}
