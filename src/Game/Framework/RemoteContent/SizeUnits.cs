namespace Velmora.Game.Framework;

/// <summary>The names are what the player reads.</summary>
public enum SizeUnits
{
    Byte,
    KB,
    MB,
}
