using System.Collections.Concurrent;
using System.Reflection;
using Autofac;
using Avalonia.Controls;
using Avalonia.LogicalTree;

namespace Velmora.Engine;

/// <summary>
/// Fills the <c>[Inject]</c> fields of objects that the container did not make with services from a scope. Only fields: asked for one property,
/// the runtime would keep notes of all that a class inherits, which are 200 methods for each control.
/// </summary>
public static class Injector
{
    const BindingFlags OwnFields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, Slot[]> Slots = new();

    public static T Inject<T>(this IComponentContext scope, T target) where T : notnull
    {
        foreach (var slot in Slots.GetOrAdd(target.GetType(), type => [.. Find(type)])) slot.Fill(target, scope.Resolve(slot.Service));
        (target as IInjected)?.OnInjected();
        return target;
    }

    /// <summary>Injects a control and everything inside it, parts before their owner.</summary>
    public static T InjectTree<T>(this IComponentContext scope, T root) where T : Control
    {
        foreach (var part in root.GetLogicalChildren().OfType<Control>().ToList()) scope.InjectTree(part);
        return scope.Inject(root);
    }

    static IEnumerable<Slot> Find(Type type)
    {
        // the toolkit's classes have many fields and none to fill
        for (var level = type; level != null && level.Assembly != typeof(Control).Assembly; level = level.BaseType)
            foreach (var field in level.GetFields(OwnFields).Where(field => field.IsDefined(typeof(InjectAttribute))))
                yield return new(field.FieldType, field.SetValue);
    }

    readonly record struct Slot(Type Service, Action<object, object> Fill);
}
