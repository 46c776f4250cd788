namespace Velmora.Server.Accounts;

/// <summary>Signed tokens that are good for one sign-in. A restart ends them all, so that none is taken twice.</summary>
sealed class Proofs(Tokens tokens)
{
    /// <summary>With the request that has taken it: that one may come again, when its answer was lost.</summary>
    readonly Dictionary<string, (TokenKind Kind, string? Request)> _given = [];

    public string Make(TokenKind kind, Account account)
    {
        var proof = tokens.Make(kind, $"{account.Id}_{Guid.NewGuid():N}");
        lock (_given)
        {
            foreach (var old in _given.Where(given => tokens.Subject(given.Value.Kind, given.Key) is null))
                _given.Remove(old.Key);
            _given[proof] = (kind, null);
        }
        return proof;
    }

    /// <summary>The account's id; null for a proof that is forged, used, too old or of another kind.</summary>
    public string? Take(TokenKind kind, string? proof, string request)
    {
        if (tokens.Subject(kind, proof) is not { } subject)
            return null;
        lock (_given)
        {
            if (!_given.TryGetValue(proof!, out var given) || given.Request is not null && (given.Request != request || request == ""))
                return null;
            _given[proof!] = (kind, request);
        }
        return subject.Split('_')[0];
    }
}
