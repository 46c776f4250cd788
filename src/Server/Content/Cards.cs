namespace Velmora.Server.Content;

public sealed record Edition(string Wire, string Name);

/// <param name="Gives">The stat that grows: ATK, DEF, POS, PRE, XP_GAIN, MAX_STAMINA or STAMINA_CONSUMPTION_RATE.</param>
public sealed record Skill(string Id, string Name, string Target, string Gives, int Value, bool Percent = false)
{
    /// <summary>Whether it helps this member of its owner's team.</summary>
    public bool Reaches(Footballer mate) => Target == "TEAM" || Target == $"POSITIONAL_LANE_{mate.Lane}";
}

/// <param name="Offers">By lane and level: lists to choose from, whose entry follows from the footballer.</param>
public sealed record SkillTable(Skill[] Skills, Dictionary<string, Dictionary<int, SkillOffer[]>> Offers);

/// <param name="Gives">How much each stat of the team grows; "overall" for all of it.</param>
public sealed record Trait(int Id, string Key, string Name, int Cards, string? Same, string? Different, Filter? Of, Dictionary<string, int> Gives);

/// <param name="Xp">What the card must have earned.</param>
/// <param name="Overall">What the level adds to the card's rating.</param>
/// <param name="Stats">What it adds to each stat.</param>
public sealed record CardLevel(int Level, int Xp, int Coins, int Overall, int Stats);

public sealed record Discount(int Cards, int Percent, int Hours);

public sealed record UpgradeTable(CardLevel[] Levels, Dictionary<string, double> CoinsTimes, int XpPerGem, int DailyXp, Discount Discount);
