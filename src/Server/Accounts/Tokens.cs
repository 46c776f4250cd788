using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using Velmora.Server.Storage;

namespace Velmora.Server.Accounts;

enum TokenKind
{
    /// <summary>Proves an account for a short while.</summary>
    Access,

    /// <summary>Gets new access tokens. For a guest it is the only key to the game, so it lasts.</summary>
    Refresh,

    /// <summary>Plays: names the player whom an account has. Some clients never renew it while they run.</summary>
    Game,

    /// <summary>Lets a browser delete the player whom it names.</summary>
    Deletion,

    /// <summary>What a sign-in in the browser leaves with the game: it gets the two proofs below.</summary>
    Session,

    /// <summary>Stands in a profile, and proves its account once.</summary>
    Identity,

    /// <summary>Proves an account once, without a profile.</summary>
    AuthCode,

    /// <summary>Lets the machine that it names push its metrics.</summary>
    Metrics,
}

/// <summary>Signed tokens.</summary>
sealed class Tokens(Secret secret, TimeProvider clock)
{
    public static TimeSpan LifeOf(TokenKind kind) => kind switch
    {
        TokenKind.Access or TokenKind.Metrics => TimeSpan.FromHours(1),
        TokenKind.Game => TimeSpan.FromDays(30),
        TokenKind.Deletion => TimeSpan.FromMinutes(10),
        TokenKind.Identity or TokenKind.AuthCode => TimeSpan.FromMinutes(2),
        _ => TimeSpan.FromDays(3650),
    };

    public string Make(TokenKind kind, string subject)
    {
        var ends = clock.GetUtcNow() + LifeOf(kind);
        var claim = $"{kind}.{subject}.{ends.ToUnixTimeSeconds()}";
        return $"{claim}.{Signature(claim)}";
    }

    /// <summary>Whom a token of this kind names; null for anything else than a valid one.</summary>
    public string? Subject(TokenKind kind, string? token) =>
        token?.Split('.') is [var name, var subject, var ends, var signature]
        && name == kind.ToString()
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature), Encoding.UTF8.GetBytes(Signature($"{name}.{subject}.{ends}")))
        && DateTimeOffset.FromUnixTimeSeconds(long.Parse(ends)) > clock.GetUtcNow()
            ? subject : null;

    public string? PlayerOf(string? authorization) =>
        authorization?.StartsWith("Bearer ", StringComparison.Ordinal) == true ? Subject(TokenKind.Game, authorization[7..]) : null;

    string Signature(string claim) => Base64Url.EncodeToString(secret.Sign(claim));
}
