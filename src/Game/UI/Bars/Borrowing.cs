using R3;

namespace Velmora.Game.UI;

public static class Borrowing
{
    /// <summary>Sets a value until the result is disposed. What somebody else has written by then stays.</summary>
    public static IDisposable Borrow<T>(this ReactiveProperty<T> property, T value)
    {
        var before = property.Value;
        property.Value = value;
        return Disposable.Create(() =>
        {
            if (Equals(property.Value, value)) property.Value = before;
        });
    }
}
