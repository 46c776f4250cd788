using Avalonia.Media.Imaging;

namespace Velmora.Game;

/// <summary>The faces on the cards. All cards with the same face share one picture; it goes when the last of them lets it go.</summary>
public sealed class HeadshotLoader(CacheService cache)
{
    const int MaximumWidth = 512;
    const int FetchesAtOnce = 10;

    readonly Dictionary<string, Face> _faces = [];

    /// <summary>Brings faces to this machine before a card needs them.</summary>
    public async Task RetrieveBytes(IEnumerable<UserFootballer> footballers)
    {
        var sources = footballers.Select(footballer => footballer.CardData.HeadshotAssetSource).OfType<ImageAssetSource>().Select(GetUrl).Distinct();
        foreach (var batch in sources.Chunk(FetchesAtOnce))
            await Task.WhenAll(batch.Select(cache.Prefetch));
    }

    /// <summary>Give each face back with one <see cref="ReleaseIcon"/>, whether it came or not.</summary>
    public Task<Bitmap?> RetrieveIconAsync(ImageAssetSource source)
    {
        var url = GetUrl(source);
        if (!_faces.TryGetValue(url, out var face)) _faces[url] = face = new(cache.LoadTextureFromUrl(url, MaximumWidth));
        face.Users++;
        return face.Picture;
    }

    public void ReleaseIcon(ImageAssetSource source)
    {
        var url = GetUrl(source);
        if (!_faces.TryGetValue(url, out var face) || --face.Users > 0) return;
        _faces.Remove(url);
        Detached.Run(async () => (await face.Picture)?.Dispose());
    }

    static string GetUrl(ImageAssetSource source) => source.BaseUrl + Uri.EscapeDataString(source.Hash);

    sealed class Face(Task<Bitmap?> picture)
    {
        public Task<Bitmap?> Picture => picture;

        public int Users { get; set; }
    }
}
