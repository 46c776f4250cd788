using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Leagues;

/// <summary>A league's ground as a picture in a frame: lamps, stands and the beginning of the pitch.</summary>
public sealed class LeagueStadiumPicture : Border
{
    [Inject] readonly CacheService _cache = null!;

    public string? Url { get; private set; }

    /// <summary>One that can't be had leaves the picture before it, and a slow one doesn't replace a newer one.</summary>
    public async Task Show(string url)
    {
        Url = url;
        var picture = await _cache.LoadTextureFromUrl(url);
        if (picture == null) TinyLog.Error("Failed to load league image : " + url);
        else if (Url == url) Background = new ImageBrush(picture) { Stretch = Stretch.UniformToFill, SourceRect = new(0, 0.06, 1, 0.56, RelativeUnit.Relative) };
    }
}
