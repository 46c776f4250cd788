namespace Velmora.Server.Storage;

/// <summary>The file of the players is cut short or spoilt. The server doesn't start, so that whatever is left in it stays.</summary>
public sealed class DamagedDataException(string file)
    : IOException($"The file of the players is damaged and was left as it is: {file}. Put a backup in its place, or move its folder away to begin anew.")
{
    public string File => file;
}
