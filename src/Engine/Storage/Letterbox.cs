/*
 * Carries one short text over a named pipe from a second start to the game that holds the folder.
 * Both sides derive the pipe's name from the folder's path, so they meet without further
 * arrangement. The sender closes the pipe after writing, and that close tells the receiver that
 * the text is complete. Listen serves one sender at a time on a single pipe until its token is
 * cancelled.
 */
using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Velmora.Engine;

/// <summary>How a second start of the program leaves a short text with the one that runs on the same folder. Only the same user can reach it.</summary>
public sealed class Letterbox(DataFolder folder)
{
    const PipeOptions Private = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;
    const int LongestText = 2048;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>
    /// The trailing separator is trimmed so that "a/b" and "a/b/" give the same name; 16 hex digits
    /// are the hash's first 8 bytes.
    /// </summary>
    readonly string _name = "velmora-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.TrimEndingDirectorySeparator(folder.Path))))[..16];

    /// <summary>False when no game runs on the folder, or it doesn't answer.</summary>
    public async Task<bool> TryPost(string text)
    {
        // Getting the folder proves that nobody listens; it is released again before returning.
        using (var free = folder.TryOccupy())
            if (free != null) return false;
        try
        {
            await using var pipe = new NamedPipeClientStream(".", _name, PipeDirection.Out, Private);
            await pipe.ConnectAsync(Patience, CancellationToken.None);
            await pipe.WriteAsync(Encoding.UTF8.GetBytes(text));
            return true;
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>For the game that has occupied the folder.</summary>
    public async Task Listen(Action<string> take, CancellationToken token)
    {
        await using var pipe = new NamedPipeServerStream(_name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Private);
        while (true)
        {
            if (await Receive(pipe, token) is { } text) take(text);
        }
    }

    static async Task<string?> Receive(NamedPipeServerStream pipe, CancellationToken token)
    {
        try
        {
            await pipe.WaitForConnectionAsync(token);
        }
        catch (UnauthorizedAccessException)
        {
            return null;
        }
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(token);
        // Counts from the connection on, so a silent sender holds up others for 15 seconds at
        // most.
        limit.CancelAfter(Patience);
        try
        {
            var text = new byte[LongestText];
            var length = await pipe.ReadAtLeastAsync(text, text.Length, throwOnEndOfStream: false, limit.Token);
            // A full buffer may be a cut text, so 2047 bytes pass and 2048 are dropped.
            return length < LongestText ? Encoding.UTF8.GetString(text, 0, length) : null;
        }
        catch (Exception failure) when (failure is IOException or OperationCanceledException && !token.IsCancellationRequested)
        {
            return null;
        }
        finally
        {
            // The same pipe can't wait for its next sender until this one is disconnected.
            pipe.Disconnect();
        }
    }
}
