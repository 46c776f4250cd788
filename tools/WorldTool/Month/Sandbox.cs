using Microsoft.Extensions.DependencyInjection;
using Velmora.Server;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.WorldTool;

/// <summary>The real server without its wire, on data that is thrown away and a clock that is turned by hand. The same seed gives the same luck.</summary>
sealed class Sandbox : TimeProvider, IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-month").FullName;
    readonly ServiceProvider _services;

    public Sandbox(World world, int seed, DateTimeOffset now)
    {
        Now = now;
        var luck = new Random(seed);
        byte[] Bytes(int count) => [.. Enumerable.Range(0, count).Select(_ => (byte)luck.Next(256))];
        File.WriteAllBytes(Path.Combine(_folder, "token-key"), Bytes(32));
        var services = new ServiceCollection();
        Services.Add(services, new(_folder) { Clock = this, NewId = () => $"{new Guid(Bytes(16))}", Extend = all => all.AddSingleton(world) });
        _services = services.BuildServiceProvider();
    }

    public DateTimeOffset Now { get; set; }

    public override DateTimeOffset GetUtcNow() => Now;

    public T Get<T>() where T : notnull => _services.GetRequiredService<T>();

    /// <returns>The new player's id.</returns>
    public Task<string> Join() => Get<Transactions>().Run(transaction => Get<Newcomers>().Welcome(transaction, "en").Id);

    /// <summary>Requests that follow each other at once share a transaction, which spares the disk.</summary>
    public Task<T> Visit<T>(string player, Day day, Func<Visit, T> requests) =>
        Get<Transactions>().Run(transaction => requests(new(this, transaction, transaction.Player(player), day)));

    public Task Visit(string player, Day day, Action<Visit> requests) => Visit(player, day, visit =>
    {
        requests(visit);
        return true;
    });

    public void Dispose()
    {
        _services.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}
