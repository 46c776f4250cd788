namespace Velmora.Server.GraphQl;

/// <summary>Something that this server serves. Answers give its whole address, stored data only the path: the port may change.</summary>
public readonly record struct ServedPath(string Path);
