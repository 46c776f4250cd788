namespace Velmora.Game;

/// <summary>The names are what the player reads.</summary>
public enum SizeUnits
{
    Byte,
    KB,
    MB,
}
