using System.Runtime.CompilerServices;
using Avalonia.Controls;
using Avalonia.Controls.Presenters;
using Avalonia.Threading;

namespace Velmora.Engine;

/// <summary>
/// What a control gains as an object of the game's scene: an end. Destroying takes it out of the tree for good, disposes it and everything inside it,
/// and ends their lifetime tokens; from then on it counts as absent.
/// </summary>
public static class SceneObject
{
    static readonly ConditionalWeakTable<Control, CancellationTokenSource> Lifetimes = [];

    /// <summary>Ends when the control is destroyed.</summary>
    public static CancellationToken LifetimeToken(this Control control) => Lifetimes.GetOrCreateValue(control).Token;

    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this Control? control) =>
        control != null && !(Lifetimes.TryGetValue(control, out var lifetime) && lifetime.IsCancellationRequested);

    /// <summary>Shown itself, and so is everything above it.</summary>
    public static bool IsActiveInScene(this Control control) => control.IsAlive() && control.IsEffectivelyVisible;

    public static void Destroy(this Control control)
    {
        // also out of a screen that has ended, and is still to be taken apart
        control.Detach();
        if (control.IsAlive()) control.End();
    }

    /// <summary>As <see cref="Destroy"/>, for a whole screen: it vanishes and ends at once, and is taken apart when what comes after it stands.</summary>
    public static void DestroyUnseen(this Control control)
    {
        if (!control.IsAlive()) return;
        control.IsVisible = false;
        control.End();
        Dispatcher.UIThread.Post(control.Detach, DispatcherPriority.Background);
    }

    /// <summary>As <see cref="Destroy"/>, but what it has drawn last is seen until what holds it goes.</summary>
    public static void End(this Control control)
    {
        foreach (var part in control.SelfAndParts().Reverse().ToList())
        {
            Lifetimes.GetOrCreateValue(part).Cancel();
            (part as IDisposable)?.Dispose();
        }
    }

    /// <summary>Takes the control out of its parent, whatever kind that is.</summary>
    public static void Detach(this Control control)
    {
        switch (control.Parent)
        {
            case Panel panel: panel.Children.Remove(control); break;
            case Decorator decorator: decorator.Child = null; break;
            case ContentControl content: content.Content = null; break;
            case ContentPresenter presenter: presenter.Content = null; break;
        }
    }

    static IEnumerable<Control> SelfAndParts(this Control control) =>
        Avalonia.LogicalTree.LogicalExtensions.GetSelfAndLogicalDescendants(control).OfType<Control>();
}
