using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>A condition that a tier or a swap sets. It tests itself, and has the words and values that tell it to the player.</summary>
public abstract class BaseRequirement
{
    public virtual ERequirementType RequirementType => ERequirementType.NONE;
    public virtual bool IsCardRequirement => false;

    public virtual string LocTerm => "";

    /// <summary>Tells what the eleven lacks before a season.</summary>
    public virtual string PlayMatchRequirementLocTerm => "";

    public virtual string ValueString => "";

    /// <summary>How many cards have matched in the last test of a list, and no more than are asked for.</summary>
    public virtual string CountValue => "";

    public virtual string CountryValue => "";
    public virtual string CountryAdjValue => "";
    public virtual string ParamValue => "";
    public virtual string AmountValue => "";
    public virtual string AgeValue => "";
    public virtual string EditionValue => "";

    /// <summary>All that <see cref="LocTerm"/> can ask for.</summary>
    public (string Name, object? Value)[] Parameters =>
    [
        ("AMOUNT_VALUE", AmountValue), ("COUNT_VALUE", CountValue), ("PARAM_VALUE", ParamValue),
        ("COUNTRY_VALUE", CountryValue), ("AGE_VALUE", AgeValue), ("EDITION_VALUE", EditionValue),
    ];

    /// <summary>Where cards are counted, the country stands before them. The first value of a name counts.</summary>
    public (string Name, object? Value)[] CountedParameters => [("COUNTRY_VALUE", CountryAdjValue), .. Parameters];

    /// <param name="resultFootballers">Those that match, in their order.</param>
    /// <param name="ignoreOVR">A country, an edition or an age counts whatever the card's overall.</param>
    public abstract bool MeetRequirement(IReadOnlyList<UserFootballer> userFootballers, out List<UserFootballer> resultFootballers, bool ignoreOVR = false);

    public virtual bool MeetRequirement(UserFootballer userFootballer, bool ignoreOVR = false) => false;
}
