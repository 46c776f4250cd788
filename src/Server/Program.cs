using Microsoft.Extensions.Configuration;
using Velmora.Server;

var arguments = new ConfigurationBuilder().AddCommandLine(args).Build();
var options = new GameServerOptions(arguments["data"] ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Velmora", "server"))
{
    Url = arguments["urls"] ?? "http://127.0.0.1:5080",
};
await using var server = await GameServer.StartAsync(options);
Console.WriteLine($"Velmora's server listens on {server.Address}");

var end = new TaskCompletionSource();
Console.CancelKeyPress += (_, press) =>
{
    press.Cancel = true;
    end.TrySetResult();
};
AppDomain.CurrentDomain.ProcessExit += (_, _) => end.TrySetResult();
await end.Task;
