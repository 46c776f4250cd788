using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>How far a card has come.</summary>
public sealed class SkillStats
{
    bool _skillsAlreadyOrderedByLevel;

    /// <summary>The card's level.</summary>
    [JsonProperty("level")]
    public int Tier { get; set; }

    public int XP { get; set; }

    [JsonProperty("maxXp")]
    public int MaxExp { get; set; }

    /// <summary>One option for each level; nothing when the answer did not ask for them.</summary>
    public List<SkillOption>? Skills { get; set; }

    public UpgradeRequirements? UpgradeRequirements { get; set; }

    /// <summary>The price of a fast upgrade, once it has been fetched.</summary>
    [JsonIgnore]
    public FastTrack? FastTrack { get; set; }

    public void KeepLatestSkillsInOrder()
    {
        if (Skills == null) return;
        if (Skills.Count > GameConstants.Skills.MAX_LEVEL) Skills.RemoveRange(0, Skills.Count - GameConstants.Skills.MAX_LEVEL);
        if (_skillsAlreadyOrderedByLevel) return;
        Skills = [.. Skills.OrderBy(option => option.Level)];
        _skillsAlreadyOrderedByLevel = true;
    }
}

/// <summary>What the next level costs; the experience must only be there.</summary>
public sealed class UpgradeRequirements
{
    public int XP { get; set; }

    [JsonProperty("coins")]
    public int Coin { get; set; }

    public int Gems { get; set; }
}

/// <summary>The price of an upgrade without the missing experience.</summary>
public sealed class FastTrack
{
    public string FastTrackCurrency { get; set; } = "";
    public int Gems { get; set; }
    public int Coins { get; set; }
}

/// <summary>The skill that one level grants.</summary>
public sealed class SkillOption
{
    [JsonProperty("availableSkills")]
    public List<Skill> SkillAvailables { get; set; } = [];

    public Skill? ChosenSkill { get; set; }
    public bool Active { get; set; }
    public int Level { get; set; }
}

public sealed class Skill
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public int Tier { get; set; }

    [JsonProperty("locaKeyName")]
    public string LocKeyName { get; set; } = "";

    [JsonProperty("locaKeyDescription")]
    public string LocKeyDescription { get; set; } = "";

    public List<SkillEffect> Effects { get; set; } = [];
}

public sealed class SkillEffect
{
    public SkillTarget Target { get; set; }
    public int Value { get; set; }
    public bool IsPercentage { get; set; }

    [JsonProperty("mechanic")]
    public SkillMechanic SkillMechanic { get; set; }
}

[Flags]
public enum SkillTarget
{
    FOOTBALLER = 1,
    POSITIONAL_LANE_FWD = 2,
    POSITIONAL_LANE_MID = 4,
    POSITIONAL_LANE_DEF = 8,
    TEAM = 16,
}

public enum SkillMechanic
{
    ATK = 0,
    DEF = 1,
    POS = 2,
    PRE = 3,
    XP_GAIN = 4,
    MAX_STAMINA = 5,
    STAMINA_CONSUMPTION_RATE = 6,
}
