using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using Avalonia.Media.Imaging;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.PlayerStore;

/// <summary>
/// Pictures and files that the game knows by their address alone. Each is downloaded once and then lies in the player's data folder.
/// What can't be had is nothing, and is tried again by the next call.
/// </summary>
public sealed class CacheService(HttpService http, BackEndEndpointConfig endpoints, ContentCatalogue catalogue, DataFolder data)
{
    const int MaximumFiles = 10000;

    /// <summary>So begins the name of a league's ground. It is drawn from its name, which never becomes part of a path.</summary>
    const string LeagueStadium = "IMG_";

    readonly string _folder = data.File("Cache");
    readonly Dictionary<string, Task<byte[]?>> _downloads = [];
    readonly ConditionalWeakTable<Bitmap, string> _decoded = [];

    /// <summary>The picture that came with the game under this name, or else the one at the address. It never fails: no screen stays closed for a picture.</summary>
    /// <param name="maximumWidth">A wider picture is made smaller.</param>
    public async Task<Bitmap?> LoadTextureFromUrl(string? url, int? maximumWidth = null)
    {
        try
        {
            return await LoadTexture(url, maximumWidth);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            TinyLog.Error("Error loading texture from URL: {0}", url);
            EngineLog.Exception(failure);
            return null;
        }
    }

    /// <summary>Frees a downloaded picture that nothing shows any more. Those that others share stay.</summary>
    public void UnloadTexture(Bitmap? picture)
    {
        if (picture != null && _decoded.Remove(picture)) picture.Dispose();
    }

    /// <summary>Makes sure that the file is on this machine, if it can be had.</summary>
    public Task Prefetch(string url) => IsWebAddress(url) && !File.Exists(GetFilePath(url)) ? LoadBytes(url) : Task.CompletedTask;

    /// <summary>Deletes the oldest files beyond a number that no player sees in a season.</summary>
    public Task TrimCache(int maximumFiles = MaximumFiles) => Task.Run(() =>
    {
        if (!Directory.Exists(_folder)) return;
        var files = new DirectoryInfo(_folder).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc);
        foreach (var file in files.Skip(maximumFiles)) file.Delete();
    });

    async Task<Bitmap?> LoadTexture(string? url, int? maximumWidth)
    {
        if (url?.StartsWith(LeagueStadium, StringComparison.Ordinal) == true) return await Pictures.StadiumAsync(url, new(720, 1280), Stadium.UsualHorizon);
        if (!IsWebAddress(url)) return null;
        if (await TryLoadTextureFromCatalog(url) is { } packaged) return packaged;
        var file = GetFilePath(url);
        for (var isFresh = !File.Exists(file); ; isFresh = true)
        {
            if (await LoadBytes(url) is not { } bytes) return null;
            if ((isFresh || Art.PictureFile.IsWhole(bytes)) && await Task.Run(() => Decode(bytes, maximumWidth)) is { } picture)
            {
                _decoded.Add(picture, url);
                return picture;
            }
            File.Delete(file);
            if (!isFresh) continue;
            TinyLog.Error("There is no picture at {0}", url);
            return null;
        }
    }

    async Task<byte[]?> LoadBytes(string url)
    {
        var file = GetFilePath(url);
        if (await ReadKept(file) is { } kept) return kept;
        if (_downloads.TryGetValue(url, out var running)) return await running;
        try
        {
            return await (_downloads[url] = DownloadAndSaveFile(url, file));
        }
        finally
        {
            _downloads.Remove(url);
        }
    }

    /// <summary>What can't be read is downloaded anew.</summary>
    static async Task<byte[]?> ReadKept(string file)
    {
        try
        {
            return File.Exists(file) ? await File.ReadAllBytesAsync(file) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning(failure.Message);
            return null;
        }
    }

    async Task<byte[]?> DownloadAndSaveFile(string url, string file)
    {
        if (await http.GetFile(url) is not { Length: > 0 } bytes) return null;
        await Task.Run(() => SafeFile.Keep(file, bytes));
        return bytes;
    }

    async Task<Bitmap?> TryLoadTextureFromCatalog(string url)
    {
        var key = Path.GetFileNameWithoutExtension(new Uri(url).AbsolutePath);
        if (!catalogue.Exists(key)) return null;
        try
        {
            return await catalogue.LoadAsync<Bitmap>(key);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
            return null;
        }
    }

    /// <summary>The server's own files keep their names when it moves to another port.</summary>
    string GetFilePath(string url)
    {
        var name = url.Replace(endpoints.Current.PlatformUrl, "");
        return Path.Combine(_folder, Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(name))));
    }

    static Bitmap? Decode(byte[] bytes, int? maximumWidth)
    {
        try
        {
            var picture = new Bitmap(new MemoryStream(bytes));
            if (maximumWidth is not { } width || picture.PixelSize.Width <= width) return picture;
            using (picture) return picture.CreateScaledBitmap(new(width, width * picture.PixelSize.Height / picture.PixelSize.Width));
        }
        catch (Exception failure) when (failure is ArgumentException or InvalidOperationException)
        {
            return null;
        }
    }

    static bool IsWebAddress([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] string? url) =>
        Uri.TryCreate(url, UriKind.Absolute, out var address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
}
