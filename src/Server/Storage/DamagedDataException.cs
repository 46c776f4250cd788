namespace Velmora.Server.Storage;

/// <summary>The file of the players is cut short or spoilt. The server doesn't start, so that whatever is left in it stays.</summary>
public sealed class DamagedDataException(string file)
    : IOException($"The file of the players is damaged and was left as it is: {file}. Replace its folder with a backup, or move it away to start again.")
{
    public string File => file;
}
