using System.Security.Cryptography;

namespace Velmora.Server.Pages;

/// <summary>
/// Tells a page who has opened it. Browsers keep addresses, so what stands in one is good for one page, once, and for a few minutes. A restart forgets all.
/// </summary>
sealed class OneTimeCodes(TimeProvider clock)
{
    static readonly TimeSpan Lasts = TimeSpan.FromMinutes(5);

    /// <summary>Only a player's latest for each page.</summary>
    readonly List<(string Code, string Page, string Player, DateTimeOffset End)> _open = [];

    public string Make(string page, string player)
    {
        var (code, now) = (RandomNumberGenerator.GetHexString(32, lowercase: true), clock.GetUtcNow());
        lock (_open)
        {
            _open.RemoveAll(old => now > old.End || (old.Page, old.Player) == (page, player));
            _open.Add((code, page, player, now + Lasts));
        }
        return code;
    }

    /// <summary>The player's id; null for a code that is unknown, used, too old or another page's.</summary>
    public string? Take(string page, string? code)
    {
        lock (_open)
        {
            var made = _open.Find(open => (open.Page, open.Code) == (page, code));
            return _open.Remove(made) && made.End > clock.GetUtcNow() ? made.Player : null;
        }
    }
}
