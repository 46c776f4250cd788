using Velmora.Game.Backend;

namespace Velmora.Game.App;

public static class CardsUtils
{
    const SkillTarget Lanes = SkillTarget.POSITIONAL_LANE_FWD | SkillTarget.POSITIONAL_LANE_MID | SkillTarget.POSITIONAL_LANE_DEF;

    /// <summary>Whom a skill helps, as the name of its mark. The footballer with all three lanes is the whole team.</summary>
    public static string GetSkillBracket(Skill skill)
    {
        var targets = skill.Effects.Aggregate(default(SkillTarget), (all, effect) => all | effect.Target);
        var lanes = targets & Lanes;
        if (targets.HasFlag(SkillTarget.FOOTBALLER)) return lanes == 0 ? "Self" : lanes == Lanes ? "Team" : "SelfLane";
        if (lanes != 0) return "Lane";
        return targets == SkillTarget.TEAM ? "Team" : "Self";
    }
}
