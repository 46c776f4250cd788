using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>A footballer's card: its face, its stats, its level.</summary>
public sealed class CardData
{
    [JsonProperty("skills")]
    SkillStats? _skillStats;

    /// <summary>Empty for a card that nobody owns.</summary>
    public string UserCardId { get; set; } = "";

    public string CardName { get; set; } = "";
    public string Description { get; set; } = "";
    public string ImageHash { get; set; } = "";
    public string Rarity { get; set; } = "";
    public string Edition { get; set; } = "";
    public string Template { get; set; } = "";
    public int OverallRating { get; set; }
    public string SerialNumber { get; set; } = "";
    public EPitchAreaType PrimaryPitchArea { get; set; }
    public EPitchAreaType[] SecondaryPitchAreas { get; set; } = [];
    public Player Player { get; set; } = new();

    [JsonProperty("proRataStats")]
    public ProRataStats Stats { get; set; } = new();

    public BoostStats BoostStats { get; set; } = new();

    [JsonProperty("headshotSource")]
    public ImageAssetSource? HeadshotAssetSource { get; set; }

    public List<int> ApplicableCollectionSetIds { get; set; } = [];

    /// <summary>The collection set in which the card is placed.</summary>
    public int? CollectionSetId { get; set; }

    /// <summary>Level, experience and skills; the option of level L stands at L − 1. A card that came without them is at the first level.</summary>
    [JsonIgnore]
    public SkillStats SkillStats
    {
        get
        {
            if (_skillStats == null) return _skillStats = new() { Tier = GameConstants.Skills.FIRST_LEVEL, MaxExp = 4000 };
            _skillStats.KeepLatestSkillsInOrder();
            return _skillStats;
        }
        set => _skillStats = value;
    }

    [JsonIgnore]
    public int Level { get => SkillStats.Tier; set => SkillStats.Tier = value; }

    [JsonIgnore]
    public int Exp { get => SkillStats.XP; set => SkillStats.XP = value; }

    [JsonIgnore]
    public int MaxExp { get => SkillStats.MaxExp; set => SkillStats.MaxExp = value; }

    /// <summary>The experience that the next level asks for, if the server has told it.</summary>
    [JsonIgnore]
    public int? ExpRequired => SkillStats.UpgradeRequirements?.XP;

    public bool IsReadyToUpgrade() => SkillStats.Skills != null && Exp >= ExpRequired && Level < GameConstants.Skills.MAX_LEVEL;
}

public abstract class CardStats
{
    public int Attack { get; set; }
    public int Defense { get; set; }
    public int Pressing { get; set; }
    public int Possession { get; set; }
    public int OverallRating { get; set; }
}

public sealed class ProRataStats : CardStats;

/// <summary>What a card's skills add to its stats.</summary>
public sealed class BoostStats : CardStats;

/// <summary>Where a picture is downloaded.</summary>
public sealed class ImageAssetSource
{
    public string BaseUrl { get; set; } = "";
    public string Hash { get; set; } = "";
}

/// <summary>The cards of an opened pack.</summary>
public sealed class RedeemPack
{
    public List<CardData> Cards { get; set; } = [];
}
