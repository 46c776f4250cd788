using System.Collections;
using System.Diagnostics;
using System.Reflection;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.Media.Imaging;
using Avalonia.Threading;

namespace Velmora.Tests;

/// <summary>
/// The window of a journey. Its styles move by the journey's time, and it paints for a picture only: painting every frame would be most of
/// a journey's work. The toolkit offers neither, so this is the one place that reaches into it.
/// </summary>
sealed class Display
{
    const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Never runs: it is set by hand. One for all windows, as the toolkit's animations have one.</summary>
    static readonly Stopwatch Time = new();
    static readonly FieldInfo Elapsed = typeof(Stopwatch).GetField("_elapsed", Hidden)!;
    static readonly FieldInfo Handlers = typeof(Interactive).GetField("_eventHandlers", Hidden)!;
    static readonly RoutedEvent[] Presses = [InputElement.PointerPressedEvent, InputElement.PointerReleasedEvent, InputElement.TappedEvent];

    readonly Array _surfaces;
    readonly object _surface;

    static Display()
    {
        var media = typeof(Visual).Assembly.GetType("Avalonia.Media.MediaContext")!.GetProperty("Instance", Hidden)!.GetValue(null)!;
        Write(media, "_time", Time);
    }

    public Display(Control content)
    {
        Window = new Window { Width = 540, Height = 960, Content = content };
        // two presses are a double click by this watch
        Write(Window.PlatformImpl!, "_st", Time);
        _surfaces = (Array)Read(Window.PlatformImpl!, "Surfaces");
        _surface = _surfaces.GetValue(0)!;
        _surfaces.SetValue(null, 0);
        Window.Show();
    }

    public Window Window { get; }

    public void Turn(TimeSpan time)
    {
        Elapsed.SetValue(Time, (long)Elapsed.GetValue(Time)! + (long)(time.TotalSeconds * Stopwatch.Frequency));
        Window.RequestAnimationFrame(_ => { });
    }

    /// <summary>Brings layout and hit test up to date.</summary>
    public static void Update()
    {
        Dispatcher.UIThread.RunJobs();
        AvaloniaHeadlessPlatform.ForceRenderTimerTick();
    }

    public void Resize(double width, double height)
    {
        (Window.Width, Window.Height) = (width, height);
        Update();
    }

    public Bitmap Paint()
    {
        Update();
        _surfaces.SetValue(_surface, 0);
        var target = Read(Read(Read(Window, "Renderer"), "CompositionTarget"), "Server");
        try
        {
            Write(target, "_redrawRequested", true);
            Write(target, "_fullRedrawRequested", true);
            Window.InvalidateVisual();
            return Window.CaptureRenderedFrame()!;
        }
        finally
        {
            _surfaces.SetValue(null, 0);
            ((IDisposable?)Read(target, "_renderTarget"))?.Dispose();
            Write(target, "_renderTarget", null);
        }
    }

    /// <summary>Whether the game has given the control a handler for presses, or its class an own answer to them.</summary>
    public static bool ListensToPresses(Control control) =>
        Handlers.GetValue(control) is IDictionary handlers && Array.Exists(Presses, handlers.Contains)
        || IsOfGame(control.GetType()) && Array.Exists(["OnPointerPressed", "OnPointerReleased"], name => IsOfGame(control.GetType().GetMethod(name, Hidden)!.DeclaringType!));

    static bool IsOfGame(Type type) => type.Assembly == typeof(GameStage).Assembly;

    static object Read(object owner, string name) => Member(owner, name) switch
    {
        FieldInfo field => field.GetValue(owner)!,
        var property => ((PropertyInfo)property).GetValue(owner)!,
    };

    static void Write(object owner, string name, object? value) => ((FieldInfo)Member(owner, name)).SetValue(owner, value);

    static MemberInfo Member(object owner, string name)
    {
        for (var type = owner.GetType(); type != null; type = type.BaseType)
            if (type.GetMember(name, Hidden | BindingFlags.DeclaredOnly) is [var member, ..])
                return member;
        throw new MissingMemberException(owner.GetType().Name, name);
    }
}
