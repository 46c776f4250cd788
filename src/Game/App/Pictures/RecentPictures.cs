using Avalonia.Media.Imaging;

namespace Velmora.Game.App;

/// <summary>Holds on to the pictures that were asked for last, so that a screen to which the player returns needn't draw them again.</summary>
sealed class RecentPictures(int megabytes)
{
    /// <summary>Grounds are larger. They are read on another thread, and would push everything else out.</summary>
    const int LargestBytes = 2 * 1024 * 1024;

    readonly List<Bitmap> _oldestFirst = [];
    readonly Lock _lock = new();
    long _bytes;

    public Bitmap Hold(Bitmap picture)
    {
        if (BytesOf(picture) > LargestBytes) return picture;
        lock (_lock)
        {
            if (!_oldestFirst.Remove(picture)) _bytes += BytesOf(picture);
            _oldestFirst.Add(picture);
            for (; _bytes > megabytes * 1024L * 1024; _oldestFirst.RemoveAt(0)) _bytes -= BytesOf(_oldestFirst[0]);
        }
        return picture;
    }

    static int BytesOf(Bitmap picture) => picture.PixelSize.Width * picture.PixelSize.Height * 4;
}
