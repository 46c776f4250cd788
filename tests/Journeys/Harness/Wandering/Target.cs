/*
 * Lists the controls that a player could press at this moment, with the point to press and a kind.
 * All keeps those that are enabled, pass Invites and lie on top; KindOf then names the kind, by
 * which the Wanderer counts what he has tried.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

/// <summary>Something that invites a press, and over which nothing lies.</summary>
/// <param name="Kind">The same for all cards of a list, and whatever their texts say.</param>
sealed record Target(Control Control, Point Place, string Kind)
{
    public static List<Target> All(Journey player) =>
    [
        .. from control in player.Seen<Control>()
           where control.IsEffectivelyEnabled && Invites(control) && player.IsOnTop(control)
           select new Target(control, player.Middle(control), KindOf(control)),
    ];

    /// <summary>
    /// "and" binds tighter than "or": only the focusable controls are barred from being a
    /// UserControl.
    /// </summary>
    static bool Invites(Control control) =>
        control is Button or TextBox or Thumb or ListBoxItem or { Focusable: true, IsTabStop: true } and not UserControl
        || control.IsSet(InputElement.CursorProperty)
        || Touch.GetTarget(control) != ETouchTarget.None
        || Display.ListensToPresses(control) && control.FindAncestorOfType<VelmoraBaseView>(includeSelf: true) != null;

    static string KindOf(Control control)
    {
        var owners = control.GetVisualAncestors().OfType<UserControl>().Where(owner => owner is not GameStage).Reverse().Select(owner => owner.GetType().Name);
        var place = control.GetVisualParent()!.GetVisualChildren().ToList();
        // With fewer than ten siblings the position tells unnamed controls apart, as in Button0
        // and Button1; from ten on it is left out, so a list's cards share one kind.
        var name = control.Name ?? (control.Tag as Enum)?.ToString() ?? $"{control.GetType().Name}{(place.Count < 10 ? place.IndexOf(control) : "")}";
        return string.Join('.', owners.Append(name));
    }
}
