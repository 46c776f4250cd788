namespace Velmora.Game.PlayerStore;

/// <summary>From where the player came to the squad screen. Analytics send the names.</summary>
public enum ESquadEntryPoint
{
    Duelo = 0,
    Division = 1,
    LeagueMapRegion = 2,
    LeagueMapPlay = 3,
    MainMenu = 4,
    DailyDrills = 5,
}
