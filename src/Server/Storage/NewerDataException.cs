namespace Velmora.Server.Storage;

/// <summary>The data is of a later server. This one would lose what it doesn't know, so it doesn't start.</summary>
public sealed class NewerDataException() : IOException(Migration.TooNew);
