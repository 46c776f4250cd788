/*
 * Checks how CatalogCache shares loads, using a real temporary JSON file registered as "record".
 * Tests rewrite that file to steer whether a load succeeds, and Get asks the cache for it as a
 * Record.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public sealed class CatalogCacheTests : IDisposable
{
    readonly string _file = Path.GetTempFileName();
    readonly ContentCatalogue _catalogue = new();
    readonly CatalogCache _cache;

    public CatalogCacheTests()
    {
        _cache = new(_catalogue);
        _catalogue.Add("record", _file);
    }

    public void Dispose() => File.Delete(_file);

    [AvaloniaFact]
    public async Task Requests_share_one_load_until_the_asset_is_released()
    {
        File.WriteAllText(_file, """{ "Title": "Cup" }""");

        var answers = await Task.WhenAll(Get(), Get(), Get());
        Assert.Equal("Cup", answers[0]!.Title);
        Assert.All(answers, answer => Assert.Same(answers[0], answer));
        Assert.Same(answers[0], await Get());
        // The asset is cached as a Record, so asking for it as another type gives null instead of
        // throwing.
        Assert.Null(await _cache.GetAsync<string>("record"));

        _cache.Release("record");
        Assert.NotSame(answers[0], await Get());
    }

    [AvaloniaFact]
    public async Task After_a_failure_all_who_waited_share_one_second_try()
    {
        File.WriteAllText(_file, "{");
        var failures = 0;
        void Count(string text, string trace, LogLevel level)
        {
            if (!text.EndsWith("Loading asset `record` failed")) return;
            failures++;
            // Repairs the file from within the failure message, before the second try reads it. So
            // the first caller gets null, while the second and third share the one Record of the
            // retry.
            File.WriteAllText(_file, """{ "Title": "Cup" }""");
        }

        EngineLog.Received += Count;
        var answers = await Task.WhenAll(Get(), Get(), Get());
        EngineLog.Received -= Count;

        Assert.Equal(1, failures);
        Assert.Null(answers[0]);
        Assert.Equal("Cup", answers[1]!.Title);
        Assert.Same(answers[1], answers[2]);
    }

    Task<Record?> Get() => _cache.GetAsync<Record>("record");

    sealed record Record(string Title);
}
