using System.Security.Cryptography;

namespace Velmora.Server.Accounts;

/// <param name="Code">Stands in the page's address, and is good for one sign-in.</param>
/// <param name="Key">Only the game knows it: whoever reads the address can't fetch the account.</param>
/// <param name="Account">Who has signed in on the page.</param>
sealed record BrowserVisit(string Code, string Key, DateTimeOffset End, string? Account = null);

/// <summary>The games that wait for a player who is in his browser. A restart forgets them.</summary>
sealed class BrowserVisits(TimeProvider clock)
{
    /// <summary>Anybody can begin one.</summary>
    const int Most = 10_000;

    static readonly TimeSpan Lasts = TimeSpan.FromMinutes(6);

    readonly List<BrowserVisit> _visits = [];

    /// <summary>Null while too many wait.</summary>
    public BrowserVisit? Begin()
    {
        lock (_visits)
        {
            _visits.RemoveAll(HasEnded);
            if (_visits.Count == Most)
                return null;
            _visits.Add(new(Draw(), Draw(), clock.GetUtcNow() + Lasts));
            return _visits[^1];
        }
    }

    public bool Waits(string? code) => Find(visit => visit.Code == code) is { Account: null };

    /// <summary>False when nobody waits for this code any more.</summary>
    public bool Complete(string? code, Account account)
    {
        lock (_visits)
        {
            if (Find(visit => visit.Code == code) is not { Account: null } waiting)
                return false;
            _visits[_visits.IndexOf(waiting)] = waiting with { Account = account.Id };
            return true;
        }
    }

    public BrowserVisit? Of(string? key) => Find(visit => visit.Key == key);

    public void End(string? key)
    {
        lock (_visits)
            _visits.RemoveAll(visit => visit.Key == key);
    }

    static string Draw() => RandomNumberGenerator.GetHexString(32, lowercase: true);

    bool HasEnded(BrowserVisit visit) => clock.GetUtcNow() > visit.End;

    BrowserVisit? Find(Predicate<BrowserVisit> which)
    {
        lock (_visits)
            return _visits.Find(which) is { } visit && !HasEnded(visit) ? visit : null;
    }
}
