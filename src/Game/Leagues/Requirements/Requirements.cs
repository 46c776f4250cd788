/*
 * Turns a requirement's kind and value into an object that can test itself. One method takes the
 * kinds that count cards, with their value as text, and the other takes the kinds that look at
 * progress, with an int. A kind that the called method doesn't list becomes a DefaultRequirement,
 * which is always met.
 */
using System.Globalization;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Makes requirements of the server's words. The caller injects them.</summary>
public static class Requirements
{
    /// <exception cref="FormatException">The kind asks for a number, and the value is none.</exception>
    public static BaseRequirement CreateCardRequirement(ERequirementType type, string requirementValue, int cardCount, int minimumOverall)
    {
        // For MIN_OVR the value itself sets the least overall, and minimumOverall is not used. The
        // stat, position and level kinds don't take it either, so theirs stays 0 and their cards
        // count whatever their overall.
        return type switch
        {
            ERequirementType.Nationality => new NationalityRequirement { Nationality = requirementValue, CardAmount = cardCount, MinimumOverall = minimumOverall },
            ERequirementType.Age_Min => new MinimumAgeRequirement { MinimumAge = Number(), CardAmount = cardCount, MinimumOverall = minimumOverall },
            ERequirementType.Age_Max => new MaximumAgeRequirement { MaximumAge = Number(), CardAmount = cardCount, MinimumOverall = minimumOverall },
            ERequirementType.MIN_OVR => new OverallRequirement { MinimumOverall = Number(), CardAmount = cardCount },
            ERequirementType.MIN_ATT => Stat(EFootballerStatType.ATT),
            ERequirementType.MIN_DEF => Stat(EFootballerStatType.DEF),
            ERequirementType.MIN_POS => Stat(EFootballerStatType.POS),
            ERequirementType.MIN_PRE => Stat(EFootballerStatType.PRE),
            ERequirementType.POSITION => new PositionRequirement { Position = requirementValue, CardAmount = cardCount },
            ERequirementType.EDITION => new SpecialEditionRequirement { Edition = requirementValue, CardAmount = cardCount, MinimumOverall = minimumOverall },
            ERequirementType.CARD_LEVEL => new CardLevelRequirement { Level = Number(), CardAmount = cardCount },
            _ => new DefaultRequirement(),
        };

        // MIN_ATT with the value "80" and a cardCount of 3 asks for three cards whose ATT is 80 or
        // more.
        StatRequirement Stat(EFootballerStatType stat) => new() { StatType = stat, MinimumValue = Number(), CardAmount = cardCount };

        // Runs only in the arms that need a number, so a country or an edition is never parsed.
        int Number() => int.TryParse(requirementValue, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"Requirement value {requirementValue} is no number");
    }

    /// <summary>
    /// PreviousSeasonPoints gets no LeagueId here, so it looks at the league that is selected when
    /// it is tested.
    /// </summary>
    public static BaseRequirement CreateRequirementFromIntValue(ERequirementType type, int value) => type switch
    {
        ERequirementType.MinimumClubLevel => new MinimumClubLevelRequirement(value),
        ERequirementType.PreviousSeasonPoints => new PreviousSeasonPointsRequirement(value),
        ERequirementType.UnlockedLeague => new UnlockedLeagueRequirement(value),
        ERequirementType.CompletedTier => new CompletedTierRequirement(value),
        _ => new DefaultRequirement(),
    };
}
