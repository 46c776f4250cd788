using Avalonia;

namespace Velmora.Desktop;

static class Drawing
{
    /// <summary>Else each frame that is drawn without a graphics card gets new memory, which has the whole heap collected several times a second.</summary>
    public static X11PlatformOptions Options => new() { RenderingMode = Modes, UseRetainedFramebuffer = true };

    /// <summary>Without a graphics card, looking for one would cost half a second and 60 MB, only to draw without it in the end.</summary>
    static X11RenderingMode[] Modes =>
        Directory.Exists("/dev/dri") ? [X11RenderingMode.Glx, X11RenderingMode.Software] : [X11RenderingMode.Software];
}
