using System.Globalization;

namespace Velmora.Game.Tutorial;

/// <summary>The number that the script gives a step or an action; 0 is none. Its text is a stored key, and never changes.</summary>
public readonly record struct SerializableGuid(long Guid) : IComparable<SerializableGuid>, IComparable
{
    public int CompareTo(SerializableGuid other) => Guid.CompareTo(other.Guid);

    public int CompareTo(object? other) => other is SerializableGuid guid ? CompareTo(guid) : throw new ArgumentException("Must be of type SerializableGuid");

    public override string ToString() => Guid.ToString(CultureInfo.InvariantCulture);
}

public interface ISerializableGuid
{
    SerializableGuid Guid { get; }
}
