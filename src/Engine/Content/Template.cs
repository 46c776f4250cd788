using Avalonia.Controls;

namespace Velmora.Engine;

/// <summary>What new scene objects of one kind are made from.</summary>
public sealed record Template(string Name, Func<Control> Create)
{
    public static Template Of<T>() where T : Control, new() => new(typeof(T).Name, () => new T());
}
