using Velmora.Game.Backend;

namespace Velmora.Game.App;

/// <summary>Small mappings of footballers and squads.</summary>
public static class FootballerCompare
{
    /// <summary>The pitch area of a position name as the server writes it, which knows four areas more.</summary>
    public static EPitchAreaType GetPitchAreaTypeFromString(string platformValue) => platformValue switch
    {
        "CAM" => EPitchAreaType.AM,
        "CDM" => EPitchAreaType.DM,
        "LWB" => EPitchAreaType.LB,
        "RWB" => EPitchAreaType.RB,
        _ => Enum.Parse<EPitchAreaType>(platformValue, ignoreCase: true),
    };

    /// <summary>The stat on which a trait acts; the numbers are the same.</summary>
    public static EFootballerStatType GetEquivalentStat(EMechanic mechanic) => (EFootballerStatType)mechanic;

    /// <summary>The stat on which a skill acts.</summary>
    public static EFootballerStatType GetEquivalentStat(SkillMechanic mechanic) => mechanic switch
    {
        SkillMechanic.ATK => EFootballerStatType.ATT,
        SkillMechanic.DEF => EFootballerStatType.DEF,
        SkillMechanic.POS => EFootballerStatType.POS,
        SkillMechanic.PRE => EFootballerStatType.PRE,
        _ => EFootballerStatType.OTHER,
    };

    /// <summary>The team's stats after an active trait is taken off, or an inactive one put on.</summary>
    public static SquadTeamStats CombineSquadTraitStats(SquadTeamStats squad, SquadTeamStats trait, bool isActive)
    {
        var sign = isActive ? -1 : 1;
        return new()
        {
            TeamOvr = squad.TeamOvr + sign * trait.TeamOvr,
            TeamAtk = squad.TeamAtk + sign * trait.TeamAtk,
            TeamPre = squad.TeamPre + sign * trait.TeamPre,
            TeamPos = squad.TeamPos + sign * trait.TeamPos,
            TeamDef = squad.TeamDef + sign * trait.TeamDef,
            TeamStamina = squad.TeamStamina + sign * trait.TeamStamina,
        };
    }
}
