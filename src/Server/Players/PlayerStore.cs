using System.Collections.Concurrent;
using System.Text.Json;
using Microsoft.Data.Sqlite;
using Velmora.Server.GraphQl;
using Velmora.Server.Storage;

namespace Velmora.Server.Players;

/// <summary>
/// The players, changed one request at a time. A change works on a copy, which takes the place of the stored player
/// together with the answer: a failed change leaves nothing behind, and a repeated request pays nothing twice.
/// </summary>
public sealed class PlayerStore
{
    static readonly TimeSpan AnswersKept = TimeSpan.FromMinutes(10);
    const int UniqueViolation = 2067;

    sealed class Seat(Player player)
    {
        public readonly SemaphoreSlim Turn = new(1);
        public volatile Player Player = player;
    }

    readonly ConcurrentDictionary<string, Seat> _seats = [];
    readonly Database _data;
    readonly TimeProvider _clock;

    internal PlayerStore(Database data, GameServerOptions options)
    {
        _data = data;
        _clock = options.Clock;
    }

    /// <summary>For reading only.</summary>
    public Player Get(string id) => SeatOf(id).Player;

    /// <summary>Changes a player as a request would; tests prepare theirs with it.</summary>
    public Task Change(string id, Action<Player> change) => Answer(id, null, player =>
    {
        change(player);
        return [];
    });

    internal void Add(Player player) => Store(player, JsonSerializer.SerializeToUtf8Bytes(player));

    /// <param name="request">The request's own id, the same when it is sent again; none for a request that isn't.</param>
    internal async Task<byte[]> Answer(string id, string? request, Func<Player, byte[]> change)
    {
        var seat = SeatOf(id);
        await seat.Turn.WaitAsync();
        try
        {
            if (request is { Length: > 0 } && _data.First("select answer from answers where player = $player and request = $request", r => (byte[])r[0], ("$player", id), ("$request", request)) is { } given)
                return given;
            var copy = JsonSerializer.Deserialize<Player>(JsonSerializer.SerializeToUtf8Bytes(seat.Player))!;
            var answer = change(copy);
            var document = JsonSerializer.SerializeToUtf8Bytes(copy);
            _data.Together(() =>
            {
                Store(copy, document);
                if (request is { Length: > 0 })
                    Keep(id, request, answer);
            });
            seat.Player = copy;
            return answer;
        }
        finally
        {
            seat.Turn.Release();
        }
    }

    Seat SeatOf(string id) => _seats.GetOrAdd(id, _ => new(
        _data.First("select document from players where id = $id", r => JsonSerializer.Deserialize<Player>((byte[])r[0])!, ("$id", id))
        ?? throw new Refusal("This player isn't known here.", "unauthenticated")));

    void Store(Player player, byte[] document)
    {
        try
        {
            _data.Run("insert into players values ($id, $name, $club, $document) on conflict (id) do update set name = $name, club = $club, document = $document",
                ("$id", player.Id), ("$name", player.Name.ToUpperInvariant()), ("$club", player.Club.Name.ToUpperInvariant()), ("$document", document));
        }
        catch (SqliteException error) when (error.SqliteExtendedErrorCode == UniqueViolation)
        {
            throw new Refusal("This name is taken.", error.Message.Contains("players.name") ? "username_exists" : "clubname_exists");
        }
    }

    void Keep(string player, string request, byte[] answer)
    {
        var now = _clock.GetUtcNow();
        _data.Run("delete from answers where at < $old", ("$old", (now - AnswersKept).ToUnixTimeSeconds()));
        _data.Run("insert into answers values ($player, $request, $at, $answer)", ("$player", player), ("$request", request), ("$at", now.ToUnixTimeSeconds()), ("$answer", answer));
    }
}
