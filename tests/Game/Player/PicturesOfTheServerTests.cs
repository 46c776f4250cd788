/*
 * Tests the way of a picture from the server to a card: CacheService fetches and keeps files,
 * HeadshotLoader shares the loaded pictures, HeadshotImage shows them. Open builds a new cache
 * over the same folder and fake server, so a second Open acts like a restart that finds only the
 * files. The card tests hold a download back with a Pipe, or let dispatcher jobs run at a chosen
 * moment, to fix the order in which loads and releases take effect.
 */
using System.IO.Pipelines;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;
using Velmora.Art;

namespace Velmora.Tests;

public sealed class PicturesOfTheServerTests : IDisposable
{
    const string Address = "http://game.test/pictures/faces/";

    static readonly byte[] Face = Portraits.Png(new("somebody", Woman: true, Age: 25, Country: null, ClubSeed: "club"), 64);

    readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory();
    readonly FakeServer _server = new();

    public void Dispose() => _folder.Delete(recursive: true);

    /// <summary>
    /// The second cache knows the picture only from the folder, and its address has another host.
    /// One request in all means that the kept file is found without regard to the host.
    /// </summary>
    [AvaloniaFact]
    public async Task A_picture_is_downloaded_once_also_when_the_server_moves()
    {
        AnswerFaces();
        Assert.NotNull(await Open().LoadTextureFromUrl(Address + "a.png"));

        Assert.NotNull(await Open("http://moved.test").LoadTextureFromUrl("http://moved.test/pictures/faces/a.png"));

        Assert.Single(_server.Requests);
    }

    [AvaloniaFact]
    public async Task A_broken_file_is_downloaded_again()
    {
        AnswerFaces();
        await Open().LoadTextureFromUrl(Address + "a.png");
        // Every kept file is overwritten, as the test doesn't know under which name the cache
        // stores a picture.
        foreach (var file in _folder.GetFiles("*", SearchOption.AllDirectories)) File.WriteAllText(file.FullName, "half a pic");

        Assert.NotNull(await Open().LoadTextureFromUrl(Address + "a.png"));
    }

    /// <summary>
    /// Two sources fail at once: the catalogue names a file that doesn't exist, and the kept file
    /// is held open with FileShare.None. Neither failure may end the search, so the picture has to
    /// come from the server again.
    /// </summary>
    [AvaloniaFact]
    public async Task A_file_that_cant_be_read_and_a_spoilt_packaged_picture_keep_no_picture_away()
    {
        AnswerFaces();
        await Open().LoadTextureFromUrl(Address + "a.png");
        var kept = Assert.Single(_folder.GetFiles("*", SearchOption.AllDirectories)).FullName;
        var catalogue = new ContentCatalogue();
        catalogue.Add("a", Path.Combine(_folder.FullName, "missing"));

        using (new FileStream(kept, FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.NotNull(await Open(catalogue: catalogue).LoadTextureFromUrl(Address + "a.png"));
    }

    /// <summary>
    /// The catalogue's key "a" matches "a.png" by its name without the ending. No server answer is
    /// set up, and no request may be made.
    /// </summary>
    [AvaloniaFact]
    public async Task A_packaged_picture_goes_before_the_one_at_the_address()
    {
        var file = Path.Combine(_folder.FullName, "mine.png");
        File.WriteAllBytes(file, Face);
        var catalogue = new ContentCatalogue();
        catalogue.Add("a", file);

        Assert.NotNull(await Open(catalogue: catalogue).LoadTextureFromUrl(Address + "a.png"));

        Assert.Empty(_server.Requests);
    }

    /// <summary>
    /// Covers an empty address, a file address, a bare path, an answer that is text and one that
    /// the server doesn't have. All give null, and the text answer must not be kept as a file
    /// either.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("")]
    [InlineData("file:///etc/passwd")]
    [InlineData("/etc/passwd")]
    [InlineData("http://game.test/text")]
    [InlineData("http://game.test/missing")]
    public async Task What_is_no_picture_on_the_web_is_nothing_and_leaves_nothing(string url)
    {
        _server.Answer("text", "no picture");

        Assert.Null(await Open().LoadTextureFromUrl(url));

        Assert.Empty(_folder.GetFiles("*", SearchOption.AllDirectories));
    }

    [AvaloniaFact]
    public async Task The_oldest_files_go_first()
    {
        AnswerFaces();
        var cache = Open();
        foreach (var name in (string[])["a", "b", "c"]) await cache.Prefetch(Address + name);
        var files = _folder.GetFiles("*", SearchOption.AllDirectories);
        // The order of GetFiles is not fixed, so the ages are dealt out by position: each file is
        // a day older than the one before it. With room for two, the last in the array has to go.
        for (var i = 0; i < files.Length; i++) files[i].LastWriteTimeUtc = new(2026, 1, 3 - i);

        await cache.TrimCache(maximumFiles: 2);

        Assert.Equal([true, true, false], files.Select(file => File.Exists(file.FullName)));
    }

    [AvaloniaFact]
    public async Task A_reused_card_shows_the_face_it_was_last_given()
    {
        // A pipe keeps its download open until Finish writes the picture and completes it, which
        // lets the face asked for last arrive first.
        Pipe slow = new(), fast = new();
        _server.Answer("faces/a", () => new() { Content = new StreamContent(slow.Reader.AsStream()) });
        _server.Answer("faces/b", () => new() { Content = new StreamContent(fast.Reader.AsStream()) });
        ImageAssetSource old = new() { BaseUrl = Address, Hash = "a" }, present = new() { BaseUrl = Address, Hash = "b" };
        var loader = new HeadshotLoader(Open());
        var image = new HeadshotImage();
        image.InjectWith(loader);

        image.Load(old);
        image.Load(present);
        await Finish(fast);
        var shown = await loader.RetrieveIconAsync(present, image.Pixels);
        Assert.Same(shown, image.Source);
        await Finish(slow);
        // Awaiting the old face brings its late download to an end before the check, which would
        // otherwise prove nothing about it.
        await loader.RetrieveIconAsync(old, image.Pixels);

        Assert.Same(shown, image.Source);

        static async Task Finish(Pipe download)
        {
            await download.Writer.WriteAsync(Face);
            await download.Writer.CompleteAsync();
        }
    }

    [AvaloniaFact]
    public async Task A_card_that_loses_a_face_and_gets_it_again_never_shows_the_picture_that_it_gave_back()
    {
        Pipe download = new();
        _server.Answer("faces", () => new() { Content = new StreamContent(download.Reader.AsStream()) });
        ImageAssetSource source = new() { BaseUrl = Address, Hash = "a" };
        var loader = new HeadshotLoader(Open());
        var image = new HeadshotImage();
        image.InjectWith(loader);

        List<object?> shown = [];
        // Only pictures are noted, not the clearing to null, so the list holds each one that the
        // card ever showed.
        image.PropertyChanged += (_, change) =>
        {
            if (change.Property == Image.SourceProperty && change.NewValue != null) shown.Add(change.NewValue);
        };

        // The face is given, taken and given again before any byte arrives. When the download
        // ends, the card may show one picture, and it must be the one that the loader hands out
        // now.
        image.Load(source);
        image.Load(null);
        image.Load(source);
        await download.Writer.WriteAsync(Face);
        await download.Writer.CompleteAsync();

        Assert.Equal([await loader.RetrieveIconAsync(source, image.Pixels)], shown);
    }

    [AvaloniaFact]
    public async Task A_card_that_is_filled_anew_is_never_without_its_face()
    {
        AnswerFaces();
        ImageAssetSource source = new() { BaseUrl = Address, Hash = "a" };
        var loader = new HeadshotLoader(Open());
        var image = new HeadshotImage();
        image.InjectWith(loader);
        image.Load(source);
        var face = await loader.RetrieveIconAsync(source, image.Pixels);
        // Gives back the hold that the test took by retrieving the face, so that only the card's
        // own hold is left.
        loader.ReleaseIcon(source, image.Pixels);

        // A release followed at once by a load of the same source must keep the same picture, even
        // after the dispatcher's jobs have run. Below, a release without a new load does let it
        // go: the next retrieval gives another object.
        image.ReleaseIcon();
        image.Load(source);
        Dispatcher.UIThread.RunJobs();

        Assert.NotNull(face);
        Assert.Same(face, image.Source);
        image.ReleaseIcon();
        Dispatcher.UIThread.RunJobs();
        Assert.NotSame(face, await loader.RetrieveIconAsync(source, image.Pixels));
    }

    /// <summary>
    /// With no answer set up the first load ends in null and must clear IsLoading. The same source
    /// is then loaded again, which works only if the failure wasn't remembered as the result.
    /// </summary>
    [AvaloniaFact]
    public async Task A_face_shows_that_it_is_loading_and_one_that_failed_is_tried_again()
    {
        ImageAssetSource source = new() { BaseUrl = Address, Hash = "a" };
        var loader = new HeadshotLoader(Open());
        var image = new HeadshotImage();
        image.InjectWith(loader);
        image.Load(source);
        Assert.Null(await loader.RetrieveIconAsync(source, image.Pixels));
        Assert.False(image.IsLoading);

        AnswerFaces();
        image.Load(source);
        Assert.True(image.IsLoading);

        Assert.NotNull(await loader.RetrieveIconAsync(source, image.Pixels));
        Assert.False(image.IsLoading || image.Source == null);
    }

    void AnswerFaces() => _server.Answer("faces", () => new() { Content = new ByteArrayContent(Face) });

    /// <summary>
    /// Unless told otherwise the cache gets an empty catalogue. The folder and the fake server stay
    /// the same from call to call, so files and the count of requests carry over.
    /// </summary>
    CacheService Open(string server = "http://game.test", ContentCatalogue? catalogue = null)
    {
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new(server)));
        return new(_server.Connect(), endpoints, catalogue ?? new(), new(_folder.FullName));
    }
}
