/*
 * Checks pictures that the program draws or keeps: a stadium read back from its file must keep its
 * colours, and the icon outlines must equal those of the icon package. Each test points
 * Pictures.Folder at a fresh folder of its own.
 */
using Avalonia;
using Avalonia.Headless.XUnit;
using Avalonia.Media.Imaging;
using Material.Icons;
using SkiaSharp;

namespace Velmora.Tests;

public sealed class PicturesTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;

    /// <summary>
    /// The folder is static and so outlives the test. Dispose sets it back to null before deleting
    /// the directory.
    /// </summary>
    public PicturesTests() => Pictures.Folder = _folder;

    public void Dispose()
    {
        Pictures.Folder = null;
        Directory.Delete(_folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_ground_kept_from_the_last_start_has_the_colours_it_was_drawn_in()
    {
        var size = new PixelSize(90, 160);
        var drawn = MeanColour(await Pictures.StadiumAsync("Red Harbour", size, 0.4));

        // near enough to share the file, too far to share the picture in memory
        var kept = MeanColour(await Pictures.StadiumAsync("Red Harbour", size, 0.4001));

        // One file after two requests shows that both sizes of detail share it.
        Assert.Single(Directory.GetFiles(_folder));
        for (var channel = 0; channel < 3; channel++) Assert.Equal(drawn[channel], kept[channel], tolerance: 2.0);
    }

    [AvaloniaFact]
    public void Each_icon_has_the_outline_that_its_package_gives_it()
    {
        var package = new MaterialIconDataProvider();

        // Several names of the enum can stand for one value, and Distinct checks each value once.
        Assert.All(Enum.GetValues<MaterialIconKind>().Distinct(), icon => Assert.Equal(package.ProvideData(icon), IconOutlines.Of(icon)));
    }

    static double[] MeanColour(Bitmap picture)
    {
        using var file = new MemoryStream();
        picture.Save(file, new PngBitmapEncoderOptions());
        using var pixels = SKBitmap.Decode(file.ToArray());
        return [pixels.Pixels.Average(pixel => pixel.Red), pixels.Pixels.Average(pixel => pixel.Green), pixels.Pixels.Average(pixel => pixel.Blue)];
    }
}
