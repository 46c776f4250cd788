/*
 * Checks that a text posted by a later start reaches the game that occupies the data folder, and
 * that posting fails when nobody listens. Texts cross from the listener's callback to the test
 * through a channel.
 */
using System.Threading.Channels;

namespace Velmora.Tests;

public sealed class LetterboxTests : IDisposable
{
    readonly DataFolder _folder = new(Directory.CreateTempSubdirectory("velmora-").FullName);

    public void Dispose() => Directory.Delete(_folder.Path, recursive: true);

    [Fact]
    public async Task Later_starts_reach_the_game_that_runs_and_only_that()
    {
        Assert.False(await new Letterbox(_folder).TryPost("nobody is here"));
        using var running = _folder.TryOccupy();
        using var end = new CancellationTokenSource();
        var taken = Channel.CreateUnbounded<string>();
        var listening = new Letterbox(_folder).Listen(text => taken.Writer.TryWrite(text), end.Token);

        // The 3000 letters are missing from the expected texts: the listener drops them and still
        // takes the next one, umlaut included.
        foreach (var text in new[] { "first", new string('x', 3000), "größer" }) await new Letterbox(_folder).TryPost(text);

        Assert.Equal(["first", "größer"], [await Next(), await Next()]);
        end.Cancel();
        await Assert.ThrowsAnyAsync<OperationCanceledException>(() => listening);

        Task<string> Next() => taken.Reader.ReadAsync().AsTask().WaitAsync(TimeSpan.FromMinutes(1));
    }
}
