using Avalonia.Media.Imaging;
using Avalonia.Threading;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>The faces on the cards. All cards with the same face share one picture; it goes when the last of them lets it go.</summary>
public sealed class HeadshotLoader(CacheService cache)
{
    const int FetchesAtOnce = 10;

    readonly Dictionary<(string Url, int Pixels), Face> _faces = [];

    /// <summary>Brings faces to this machine before a card needs them.</summary>
    public async Task RetrieveBytes(IEnumerable<UserFootballer> footballers)
    {
        var sources = footballers.Select(footballer => footballer.CardData.HeadshotAssetSource).OfType<ImageAssetSource>().Select(GetUrl).Distinct();
        foreach (var batch in sources.Chunk(FetchesAtOnce))
            await Task.WhenAll(batch.Select(cache.Prefetch));
    }

    /// <summary>Give each face back with one <see cref="ReleaseIcon"/>, whether it came or not.</summary>
    /// <param name="pixels">The most that the face has across.</param>
    public Task<Bitmap?> RetrieveIconAsync(ImageAssetSource source, int pixels)
    {
        var key = (GetUrl(source), pixels);
        if (!_faces.TryGetValue(key, out var face)) _faces[key] = face = new();
        face.Users++;
        if (face.IsMissing) face.Picture = cache.LoadTextureFromUrl(key.Item1, pixels);
        return face.Picture;
    }

    public void ReleaseIcon(ImageAssetSource source, int pixels)
    {
        var key = (GetUrl(source), pixels);
        if (!_faces.TryGetValue(key, out var face) || --face.Users > 0) return;
        // a card that is filled anew gives its face back just before it wants the same one again
        Dispatcher.UIThread.Post(() =>
        {
            if (face.Users > 0 || _faces.GetValueOrDefault(key) != face) return;
            _faces.Remove(key);
            Detached.Run(async () => (await face.Picture)?.Dispose());
        });
    }

    static string GetUrl(ImageAssetSource source) => source.BaseUrl + Uri.EscapeDataString(source.Hash);

    sealed class Face
    {
        public Task<Bitmap?> Picture { get; set; } = Task.FromResult<Bitmap?>(null);

        /// <summary>Never asked for, or it didn't come: the next who wants it tries again.</summary>
        public bool IsMissing => Picture is { IsFaulted: true } or { IsCompletedSuccessfully: true, Result: null };

        public int Users { get; set; }
    }
}
