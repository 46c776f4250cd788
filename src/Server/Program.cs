/*
 * Runs the server as a console program, with options from the command line or their defaults.
 * SIGINT and SIGTERM complete a task for which the main path waits; then the server is disposed
 * and the exit code is 0. A failure of the kinds caught below is printed and gives 1.
 */
using System.Runtime.InteropServices;
using Microsoft.Extensions.Configuration;
using Velmora.Server;

// dotnet run --project src/Server -- --urls ADDRESS --data DIR [--developer true]
var arguments = new ConfigurationBuilder().AddCommandLine(args).Build();
var options = new GameServerOptions(arguments["data"] ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Velmora", "server"))
{
    Url = arguments["urls"] ?? "http://127.0.0.1:5080",
    Developer = arguments["developer"] == "true",
    Log = Console.Error.WriteLine,
};

var end = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
void End(PosixSignalContext signal)
{
    // Otherwise the signal's default handling would end the process before the server is disposed.
    signal.Cancel = true;
    end.TrySetResult();
}
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);

try
{
    await using var server = await GameServer.StartAsync(options);
    Console.WriteLine($"Velmora's server listens on {server.Address}");
    await end.Task;
    return 0;
}
catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or FormatException)
{
    Console.Error.WriteLine($"The server can't start: {failure.Message}");
    return 1;
}
