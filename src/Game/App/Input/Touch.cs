using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

public enum ETouchTarget
{
    None,

    /// <summary>A button, a slot, a bar: stops touches from reaching the cards behind it.</summary>
    UIInteractable,

    /// <summary>A card or a tile of a board.</summary>
    SceneObject,
}

/// <summary>
/// Finds what lies under a place of the stage. <c>Touch.Target</c> marks the controls that can be found; they need a background to be hit.
/// </summary>
public static class Touch
{
    public static readonly AttachedProperty<ETouchTarget> TargetProperty = AvaloniaProperty.RegisterAttached<Control, ETouchTarget>("Target", typeof(Touch));

    public static ETouchTarget GetTarget(Control control) => control.GetValue(TargetProperty);

    public static void SetTarget(Control control, ETouchTarget target) => control.SetValue(TargetProperty, target);

    /// <summary>Looks through cards and tiles, but never through a view: what a popup or a bar covers can't be touched.</summary>
    public static InputRaycast Look(Control stage, Point position)
    {
        List<Control> list2D = [];
        List<Control> list3D = [];
        var isCovered = false;
        VelmoraBaseView? cover = null;
        foreach (var hit in stage.GetInputElementsAt(position, enabledElementsOnly: false).OfType<Control>())
        {
            var view = hit.FindAncestorOfType<VelmoraBaseView>(includeSelf: true);
            if (isCovered && view != cover) break;
            var target = hit.GetSelfAndVisualAncestors().OfType<Control>().FirstOrDefault(control => GetTarget(control) != ETouchTarget.None);
            var isSceneObject = target != null && GetTarget(target) == ETouchTarget.SceneObject;
            var list = isSceneObject ? list3D : list2D;
            if (target != null && !list.Contains(target)) list.Add(target);
            if (isSceneObject) continue;
            isCovered = true;
            cover = view;
        }
        return new InputRaycast(list2D, list3D);
    }
}
