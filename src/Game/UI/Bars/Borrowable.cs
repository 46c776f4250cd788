using R3;

namespace Velmora.Game.UI;

/// <summary>A value that tells each write, also of what it holds already, and that a popup can borrow while it is open.</summary>
public sealed class Borrowable<T>(T value) : ReactiveProperty<T>(value, equalityComparer: null)
{
    readonly List<Loan> _loans = [];
    T _own = value;

    /// <summary>A write ends every loan: what was written stays when the borrowers leave.</summary>
    public override T Value
    {
        get => base.Value;
        set
        {
            _loans.Clear();
            base.Value = _own = value;
        }
    }

    /// <summary>For a write that may come late: who has borrowed the value meanwhile keeps it.</summary>
    public void SetOwn(T value)
    {
        _own = value;
        if (_loans.Count == 0) base.Value = value;
    }

    /// <summary>Holds until the result is disposed. Loans may end in any order; the latest that is left holds.</summary>
    public IDisposable Borrow(T value)
    {
        var loan = new Loan(value);
        _loans.Add(loan);
        base.Value = value;
        return Disposable.Create(() => GiveBack(loan));
    }

    void GiveBack(Loan loan)
    {
        if (_loans.Remove(loan)) base.Value = _loans is [.., var latest] ? latest.Value : _own;
    }

    sealed class Loan(T value)
    {
        public T Value => value;
    }
}
