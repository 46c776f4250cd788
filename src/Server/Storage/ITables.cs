namespace Velmora.Server.Storage;

/// <summary>The tables of one feature. The class is found by itself, and needs no services.</summary>
interface ITables
{
    /// <summary>The data remembers under this name how many steps it has taken. It never changes.</summary>
    string Name { get; }

    /// <summary>SQL that leads from nothing to today's tables. A step that has been released stays as it is: add another.</summary>
    string[] Steps { get; }

    /// <summary>SQL that deletes all that these tables know of "$player".</summary>
    string Forget { get; }
}
