using Avalonia;

namespace Velmora.Desktop;

static class Drawing
{
    /// <summary>Without a graphics card, looking for one would cost half a second and 60 MB, only to draw without it in the end.</summary>
    public static X11RenderingMode[] Modes =>
        Directory.Exists("/dev/dri") ? [X11RenderingMode.Glx, X11RenderingMode.Software] : [X11RenderingMode.Software];
}
