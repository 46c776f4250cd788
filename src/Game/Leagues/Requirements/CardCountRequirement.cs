using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Asks for a number of cards that have something in common.</summary>
public abstract class CardCountRequirement : BaseRequirement
{
    public int CardAmount { get; init; }

    /// <summary>0 is none.</summary>
    public int MinimumOverall { get; init; }

    /// <summary>How many cards have matched in the last test of a list.</summary>
    public int CurrentCount { get; private set; }

    public override bool IsCardRequirement => true;
    public override string ValueString => $"{CardAmount}";
    public override string AmountValue => $"{CardAmount}";
    public override string CountValue => $"{Math.Min(CurrentCount, CardAmount)}";
    public override string ParamValue => $"{MinimumOverall}";

    public override bool MeetRequirement(IReadOnlyList<UserFootballer> userFootballers, out List<UserFootballer> resultFootballers, bool ignoreOVR = false)
    {
        resultFootballers = [.. userFootballers.Where(footballer => Matches(footballer.CardData, ignoreOVR))];
        CurrentCount = resultFootballers.Count;
        return CurrentCount >= CardAmount;
    }

    public override bool MeetRequirement(UserFootballer userFootballer, bool ignoreOVR = false) => Matches(userFootballer.CardData, ignoreOVR);

    /// <summary>Whether the card would count in a list.</summary>
    public bool Matches(CardData card, bool ignoreOVR = false) => Fits(card) && (ignoreOVR || card.OverallRating >= MinimumOverall);

    protected abstract bool Fits(CardData card);

    /// <summary>Each term has a twin that names the least overall.</summary>
    protected string WithOverall(string term) => MinimumOverall > 0 ? term + "_OVR" : term;
}
