using System.Security.Cryptography;
using Velmora.Server.Storage;

namespace Velmora.Server.GraphQl;

/// <summary>A change is stored together with its answer: a request that is sent again gets the same one, and pays nothing twice.</summary>
sealed class KeptAnswers(Database data)
{
    const int LongestId = 100;
    static readonly TimeSpan Kept = TimeSpan.FromMinutes(10);

    sealed record Given(byte[]? Question, byte[] Answer);

    /// <param name="player">Null for somebody who isn't signed in. His answer holds tokens, so it is kept only under an id that can't be guessed.</param>
    /// <param name="request">The request's own id; without one it can't be repeated.</param>
    public byte[] Once(string? player, string? request, byte[] body, DateTimeOffset now, Func<byte[]> answer)
    {
        if (request?.Length > LongestId)
            throw new Refusal("This is no request id.");
        if (string.IsNullOrEmpty(request) || (player is null && !Guid.TryParse(request, out _)))
            return answer();

        var question = SHA256.HashData(body);
        data.Run("delete from answers where at < $old", ("$old", (now - Kept).ToUnixTimeSeconds()));
        if (Find(player ?? "", request) is { } given)
            return given.Question?.SequenceEqual(question) ?? true ? given.Answer : throw new Refusal("This request id has been used for something else.", "request_id_reused");
        var made = answer();
        data.Run("insert into answers values ($player, $request, $at, $question, $answer)",
            ("$player", player ?? ""), ("$request", request), ("$at", now.ToUnixTimeSeconds()), ("$question", question), ("$answer", made));
        return made;
    }

    Given? Find(string player, string request) => data.First("select question, answer from answers where player = $player and request = $request",
        row => new Given(row[0] as byte[], (byte[])row[1]), ("$player", player), ("$request", request));
}
