namespace Velmora.Server.Content;

/// <summary>What the neighbours on these two places have scored when a board's time is over.</summary>
public sealed record Pace(int First, int Twentieth);

/// <param name="Activity">What counts, by the name that clients use.</param>
public sealed record EventRound(string Activity, string Name, Pace Pace);

/// <param name="UpTo">The last rank that gets it.</param>
public sealed record RankPrize(int UpTo, Reward Gives);

/// <param name="Rivals">How many neighbours, or pairs of them, take part.</param>
/// <param name="Rounds">One after the other, and then from the beginning.</param>
/// <param name="Prizes">The best first.</param>
public sealed record PartnerEventRules(int Days, int Rivals, EventRound[] Rounds, RankPrize[] Prizes)
{
    public Reward? PrizeOf(int rank) => Array.Find(Prizes, prize => rank <= prize.UpTo)?.Gives;
}

/// <param name="AlbumHalfDays">The album's board has no end: in so many days a neighbour fills half of what he still lacks.</param>
public sealed record BoardRules(Pace Week, Pace Album, int AlbumHalfDays, PartnerEventRules Event);
