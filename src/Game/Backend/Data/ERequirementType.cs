using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What a league or a swap can ask of the player and his cards.</summary>
[JsonConverter(typeof(OpenEnumConverter))]
public enum ERequirementType
{
    Nationality = 0,
    MinimumClubLevel = 1,
    PreviousSeasonPoints = 2,
    UnlockedLeague = 3,
    CompletedTier = 4,
    Age_Min = 5,
    Age_Max = 6,
    MIN_OVR = 7,
    MIN_ATT = 8,
    MIN_DEF = 9,
    MIN_POS = 10,
    MIN_PRE = 11,
    POSITION = 12,
    EDITION = 13,
    CARD_LEVEL = 14,
    NONE = 15,
}
