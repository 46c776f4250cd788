namespace Velmora.Game.Tutorial;

/// <summary>The stories. A name is also the key under which its story is remembered as seen.</summary>
public enum EOnBoarding
{
    None = 0,
    Duelo = 1,
    TalentScout = 2,
    DueloTorvane = 3,
    League = 4,
    DueloXmas2024 = 5,
    DueloEnglandItaly = 6,
    GameIntro = 7,
    GenericNarrator = 8,
    FTUEFirstLeagueMatch = 9,
    StaminaFtue = 10,
    CardUpgradeFtue01 = 11,
    CardUpgradeFtue02 = 12,
    ClubProgression = 13,
    DailyDrillFtuePart2 = 14,
    Collection = 15,
    SpecialLeague = 16,
}
