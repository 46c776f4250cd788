using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Game.App;

/// <summary>The one rule for pointer and keys: what a press of the pointer can't get to, no key gets to.</summary>
public static class Reach
{
    /// <summary>Shown, not locked, and nothing lies over it. What is only scrolled out of sight counts as its list does.</summary>
    public static bool Reaches(this Control stage, Control control)
    {
        if (!control.IsEffectivelyVisible || !control.IsEffectivelyEnabled || !stage.IsVisualAncestorOf(control)) return false;
        if (control.GetSelfAndVisualAncestors().OfType<InputElement>().Any(level => !level.IsHitTestVisible)) return false;
        var seen = InSight(control, stage);
        return MiddleOf(seen, stage) is { } middle && new Rect(stage.Bounds.Size).Contains(middle)
            && (stage.InputHitTest(middle, enabledElementsOnly: false) is not Visual hit || !LiesOver(hit, seen));
    }

    static Visual InSight(Visual control, Visual stage)
    {
        var seen = control;
        foreach (var frame in control.GetVisualAncestors().TakeWhile(level => level != stage).Where(level => level.ClipToBounds))
            if (MiddleOf(seen, frame) is { } middle && !new Rect(frame.Bounds.Size).Contains(middle))
                seen = frame;
        return seen;
    }

    static Point? MiddleOf(Visual control, Visual space) => control.TranslatePoint(new Rect(control.Bounds.Size).Center, space);

    static bool LiesOver(Visual one, Visual other)
    {
        var shared = one.FindCommonVisualAncestor(other);
        if (shared == null || shared == one || shared == other) return false;
        var drawnLast = shared.GetVisualChildren().OrderBy(child => child.ZIndex).Last(child => Holds(child, one) || Holds(child, other));
        return Holds(drawnLast, one);
    }

    static bool Holds(Visual whole, Visual part) => whole == part || whole.IsVisualAncestorOf(part);
}
