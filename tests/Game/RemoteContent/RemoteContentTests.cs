/*
 * Runs the game's start with remote content against a BundleServer, a temporary data folder and a
 * dialog that the test presses. StartGame builds new objects over the same folder, so calling it
 * again acts as a restart in which only the stored files survive. Meanwhile a timer moves a
 * hand-driven clock and the frames, which lets waits in the tested code pass while the test
 * awaits. Configure covers the step before that: finding the address from which bundles are
 * loaded.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Threading;

namespace Velmora.Tests;

public sealed class RemoteContentTests : IDisposable
{
    readonly DataFolder _data = new(Directory.CreateTempSubdirectory("velmora-bundles-").FullName);
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly NativeDialog _dialog = new();

    readonly DispatcherTimer _timer;
    /// <summary>
    /// CreateAssets reads this at each call, so a change counts from the next StartGame on.
    /// </summary>
    RemoteAssetConfig _config = new();

    public RemoteContentTests()
    {
        _frames = new(_clock);
        // Each tick of 5 ms turns the clock by 0.2 s, so waits measured in game time pass about
        // forty times faster. The ticks need the dispatcher's thread: a test that blocked it
        // instead of awaiting would stop the frames too.
        _timer = new(TimeSpan.FromMilliseconds(5), DispatcherPriority.Normal, (_, _) =>
        {
            _clock.Turn(TimeSpan.FromSeconds(0.2));
            _frames.Step();
        });
        _timer.Start();
    }

    public void Dispose()
    {
        _timer.Stop();
        Directory.Delete(_data.Path, recursive: true);
    }

    /// <summary>
    /// Four starts share one data folder: a first download, one with nothing new, one with a
    /// changed bundle and one with the server gone.
    /// </summary>
    [AvaloniaFact]
    public async Task What_was_downloaded_once_is_there_at_every_later_start_also_without_a_server()
    {
        var server = await BundleServer.StartAsync();
        server.Offer("Season", "spring");
        Assert.Equal("spring", await (await StartGame(server.Address)).LoadAsync<string>("Season"));

        server.Requests.Clear();
        await StartGame(server.Address);
        // The catalogue is asked for again, but the archive is not, since the stored bundle still
        // matches.
        Assert.Equal(["catalogue.json"], server.Requests);

        server.Offer("Season", "summer");
        Assert.Equal("summer", await (await StartGame(server.Address)).LoadAsync<string>("Season"));
        // The folder of the spring bundle has to go when summer arrives, or old releases would
        // pile up.
        Assert.Single(Directory.GetDirectories(_data.File("bundles")));

        await server.DisposeAsync();
        Assert.Equal("summer", await (await StartGame(server.Address)).LoadAsync<string>("Season"));
    }

    [AvaloniaFact]
    public async Task A_developer_can_have_the_download_at_every_start()
    {
        await using var server = await BundleServer.StartAsync();
        server.Offer("Season", "spring");
        await StartGame(server.Address);
        // Set after the first start, so that there is something in the cache for the second one to
        // clear.
        _config = new(ClearCacheBeforeDownload: true, SimulateDownload: true);
        var before = _frames.UnscaledTime;

        Assert.True((await StartGame(server.Address)).Exists("Season"));

        // One archive request for each of the two starts; a cache that was kept would leave it at
        // one.
        Assert.Equal(2, server.Requests.Count(file => file != "catalogue.json"));
        Assert.True(_frames.UnscaledTime - before >= 10);
    }

    [AvaloniaFact]
    public async Task A_lost_connection_is_told_and_Ok_starts_the_download_again()
    {
        await using var server = await BundleServer.StartAsync();
        server.Offer("Season", "spring");
        // One press of Ok must be enough to get past three broken archives, so the test counts
        // four archive requests: three cut short and one complete.
        server.ConnectionsToLose = 3;

        var start = StartGame(server.Address);
        await WaitForDialog("Popups/ConnectionErrorTitle");
        _dialog.Press(0);

        Assert.True((await start).Exists("Season"));
        Assert.Equal(4, server.Requests.Count(file => file != "catalogue.json"));
    }

    [AvaloniaFact]
    public async Task A_full_disk_is_told_until_there_is_room()
    {
        await using var server = await BundleServer.StartAsync();
        // No disk has room for this size, so the check fails without a disk being filled. The real
        // archive stays small.
        server.Offer("Season", "spring", change: bundle => bundle with { BundleSize = long.MaxValue });

        var start = StartGame(server.Address);
        await WaitForDialog("Popups/DiskFullTitle");
        _dialog.Press(0);
        await WaitForDialog("Popups/DiskFullTitle");

        // Ok without new room leads back to the same dialog. The start keeps waiting and no
        // archive has been requested, so the room is checked before the download.
        Assert.False(start.IsCompleted);
        Assert.Equal(["catalogue.json"], server.Requests);
    }

    [AvaloniaFact]
    public async Task Without_room_for_a_languages_font_the_player_can_do_without_it()
    {
        await using var server = await BundleServer.StartAsync();
        // The label replaces "start", so this bundle is fetched by asking for the font and not by
        // the steps of the start.
        server.Offer("Letters", "a to z", change: bundle => bundle with { BundleSize = long.MaxValue, Labels = ["font_ja"] });
        var assets = CreateAssets(new(), new(1, new()));
        assets.RemoteLoadPath = server.Address;
        await assets.InitializeCatalog();

        var download = assets.DownloadRequiredAssetBundlesAsync(["font_ja"]);
        await WaitForDialog("Popups/DiskFullTitle");
        _dialog.Press(0);
        await WaitForDialog("Popups/DiskFullTitle");
        // Button 0 tries again and brings the dialog back, while button 1 gives up and lets the
        // download end with null.
        _dialog.Press(1);

        Assert.True(await download is null);
    }

    /// <summary>
    /// The rows are a file type that is not allowed, a file that would land outside its folder, a
    /// hash of the right length that does not match, and a bundle name that is a path.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("asset.dll", false, false)]
    [InlineData("../asset.json", false, false)]
    [InlineData("asset.json", true, false)]
    [InlineData("asset.json", false, true)]
    public async Task A_bundle_that_is_not_what_it_should_be_stays_out(string file, bool hasOtherHash, bool hasPathAsName)
    {
        await using var server = await BundleServer.StartAsync();
        server.Offer("Season", "spring", file, bundle => bundle with
        {
            Hash = hasOtherHash ? new string('0', 64) : bundle.Hash,
            BundleName = hasPathAsName ? "../Season" : bundle.BundleName,
        });

        var start = StartGame(server.Address);
        // A bundle with a path as its name is passed over and the start completes. The other three
        // cases end in the connection dialog with the start still pending, so awaiting it there
        // would hang.
        await (hasPathAsName ? start : WaitForDialog("Popups/ConnectionErrorTitle"));

        // Searches the whole data folder, so a file that climbed out of its bundle's folder by
        // "../" is found as well.
        Assert.Empty(Directory.GetFiles(_data.Path, "asset*", SearchOption.AllDirectories));
    }

    /// <summary>
    /// An https address is taken and gets a closing slash, and a relative one is resolved against
    /// the back end. Empty, broken, null or missing entries lead to the back end's own "/bundles/",
    /// and so does plain http on another host.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("""{"CcdUrl":"https://content.test/velmora","Note":"more"}""", "https://content.test/velmora/")]
    [InlineData("""{"CcdUrl":"/elsewhere"}""", "http://127.0.0.1:5080/elsewhere/")]
    [InlineData("", "http://127.0.0.1:5080/bundles/")]
    [InlineData("{broken", "http://127.0.0.1:5080/bundles/")]
    [InlineData("null", "http://127.0.0.1:5080/bundles/")]
    [InlineData("{}", "http://127.0.0.1:5080/bundles/")]
    [InlineData("""{"CcdUrl":""}""", "http://127.0.0.1:5080/bundles/")]
    [InlineData("""{"CcdUrl":"http://content.test/"}""", "http://127.0.0.1:5080/bundles/")]
    public async Task Bundles_come_from_where_the_server_says_or_from_the_server_itself(string entry, string address)
    {
        var server = new FakeServer();
        server.Answer("/configuration/7", entry);

        Assert.Equal(address, await Configure(server));
    }

    [AvaloniaFact]
    public async Task The_last_configuration_serves_while_the_server_is_away()
    {
        var server = new FakeServer();
        server.Answer("/configuration/7", """{"CcdUrl":"https://content.test/"}""");
        await Configure(server);

        // The second server has no answer prepared and all objects are new, so the address can
        // only come from the data folder.
        Assert.Equal("https://content.test/", await Configure(new FakeServer()));
    }

    async Task<string> Configure(FakeServer server)
    {
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://127.0.0.1:5080")));
        var assets = CreateAssets(new(), new(1, new()));
        // The 7 is the number in the path "/configuration/7" that the tests answer; the two must
        // stay equal.
        var configuration = new ApplicationConfigurationManager(new(new(server), endpoints, _data), assets, endpoints, new("1.0.0", 7));
        await configuration.ConfigureApplication(new Progress<float>());
        return assets.RemoteLoadPath!.AbsoluteUri;
    }

    /// <summary>Ends with the assets that the game knows after the steps of its start.</summary>
    async Task<ContentCatalogue> StartGame(Uri address)
    {
        var catalogue = new ContentCatalogue();
        var progress = new InitializationProgressDataNotifier(2, new());
        var assets = CreateAssets(catalogue, progress);
        // The address must be set before the catalogue is loaded, and the catalogue loaded before
        // the bundles that it lists.
        assets.RemoteLoadPath = address;
        await assets.InitializeCatalog();
        await assets.DownloadRemoteBundles();
        // Progress must reach exactly 1 on every start that completes, also when nothing was
        // downloaded or the server was away.
        Assert.Equal(1, progress.GlobalProgress);
        return catalogue;
    }

    RemoteAssetManager CreateAssets(ContentCatalogue catalogue, InitializationProgressDataNotifier progress)
    {
        var client = new HttpClient();
        var cache = new BundleCache(catalogue, _data);
        return new(client, cache, new(client, cache, _dialog, _frames), _data, progress, new(_frames), _dialog, _config, _frames);
    }

    async Task WaitForDialog(string title)
    {
        // Current is null while no dialog is open. The wait goes by frames, so it depends on the
        // timer of the constructor.
        await _frames.Until(() => _dialog.Current.CurrentValue != null);
        Assert.Equal(Terms.Get(title), _dialog.Current.CurrentValue!.Title);
    }
}
