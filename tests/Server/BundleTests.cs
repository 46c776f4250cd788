/*
 * Runs the game server over HTTP on a temporary data directory and checks the bundles it offers.
 * The catalogue names each bundle's file, size and hash, and the tests download the file and
 * compare. A restart is played by disposing one server and starting another on the same directory.
 */
using System.Net;
using System.Net.Http.Json;
using System.Security.Cryptography;
using Velmora.Server;
using Velmora.Server.Bundles;

namespace Velmora.Tests;

public class BundleTests
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each starts with an empty directory, while
    /// servers started within one case share it.
    /// </summary>
    readonly string _data = Directory.CreateTempSubdirectory().FullName;

    [Fact]
    public async Task A_bundle_is_what_the_catalogue_says_and_stays_the_same_when_the_server_restarts()
    {
        using var http = new HttpClient();
        BundleCatalogue? catalogue;
        // The block ends the first server before the second starts. The catalogue comes from the
        // first and the archive from the second, so a matching hash shows that the bytes stayed
        // the same.
        await using (var server = await GameServer.StartAsync(new(_data)))
            catalogue = await http.GetFromJsonAsync<BundleCatalogue>($"{server.Address}/bundles/catalogue.json");

        await using var later = await GameServer.StartAsync(new(_data));
        var bundle = Assert.Single(catalogue!.Bundles);
        var archive = await http.GetByteArrayAsync($"{later.Address}/bundles/{bundle.FileName}");

        Assert.Equal(["start"], bundle.Labels);
        Assert.Equal(bundle.BundleSize, archive.Length);
        Assert.Equal(bundle.Hash, Convert.ToHexStringLower(SHA256.HashData(archive)));
    }

    [Theory, InlineData("font_ar.json"), InlineData("font_ar_*.zip")]
    public async Task A_damaged_font_bundle_is_packed_anew(string damaged)
    {
        var font = Art.Fonts.Read(SkiaSharp.SKTypeface.Default.FamilyName);
        Assert.SkipWhen(font == null, "This machine has no font at all.");
        File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(Path.Combine(_data, "fonts")).FullName, "ar.ttf"), font);
        await using var server = await GameServer.StartAsync(new(_data));
        using var http = new HttpClient();
        var address = $"{server.Address}/bundles/catalogue.json?with=font_ar";
        // The bundle has to be packed before its files can be damaged below.
        await http.GetStringAsync(address);

        // Single fails unless exactly one file matches. The server keeps running, so it has to
        // notice the damage when the catalogue is next asked for.
        File.WriteAllText(Directory.GetFiles(Path.Combine(_data, "bundles"), damaged).Single(), "{ rubbish");

        var bundle = (await http.GetFromJsonAsync<BundleCatalogue>(address))!.Bundles.Single(bundle => bundle.BundleName == "font_ar");
        Assert.Equal(bundle.Hash, Convert.ToHexStringLower(SHA256.HashData(await http.GetByteArrayAsync($"{server.Address}/bundles/{bundle.FileName}"))));
    }

    /// <summary>
    /// An unknown configuration is answered with OK and an empty text, not with an error. The
    /// escaped slash keeps the client from folding the path before it is sent.
    /// </summary>
    [Theory]
    [InlineData("/configuration/0", HttpStatusCode.OK, """{ "CcdUrl": "/bundles" }""")]
    [InlineData("/configuration/4711", HttpStatusCode.OK, "")]
    [InlineData("/bundles/..%2Fsecrets.json", HttpStatusCode.NotFound, "")]
    public async Task Only_known_names_are_answered(string path, HttpStatusCode status, string text)
    {
        await using var server = await GameServer.StartAsync(new(_data));
        using var http = new HttpClient();

        using var answer = await http.GetAsync(server.Address + path);

        Assert.Equal((status, text), (answer.StatusCode, await answer.Content.ReadAsStringAsync()));
    }
}
