using Avalonia;
using Avalonia.VisualTree;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>Where things stand, for what flies from one to another.</summary>
public static class Places
{
    public static Point MiddleIn(this Visual thing, Visual space) => thing.TranslatePoint(new Rect(thing.Bounds.Size).Center, space) ?? default;

    /// <summary>None while it isn't on the stage.</summary>
    public static Point? MiddleOnStage(this Visual thing) => thing.FindAncestorOfType<VelmoraViewRoot>() is { } stage ? thing.MiddleIn(stage) : null;
}
