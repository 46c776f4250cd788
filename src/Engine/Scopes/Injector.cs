using System.Collections.Concurrent;
using System.Reflection;
using Autofac;
using Avalonia.Controls;
using Avalonia.LogicalTree;

namespace Velmora.Engine;

/// <summary>Fills objects that the container did not make: it calls their <c>Inject</c> methods with services from a scope.</summary>
public static class Injector
{
    static readonly ConcurrentDictionary<Type, MethodInfo[]> Methods = new();

    /// <summary>Calls every <c>Inject</c> method of the object, the base class's first.</summary>
    public static T Inject<T>(this IComponentContext scope, T target) where T : notnull
    {
        foreach (var method in Methods.GetOrAdd(target.GetType(), Find))
            method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [.. method.GetParameters().Select(parameter => Resolve(scope, parameter))], null);
        return target;
    }

    /// <summary>Injects a control and everything inside it.</summary>
    public static T InjectTree<T>(this IComponentContext scope, T root) where T : Control
    {
        scope.Inject<object>(root);
        foreach (var part in root.GetLogicalDescendants())
            if (part.GetType().Assembly != typeof(Control).Assembly)
                scope.Inject<object>(part);
        return root;
    }

    static object? Resolve(IComponentContext scope, ParameterInfo parameter) =>
        parameter.HasDefaultValue ? scope.ResolveOptional(parameter.ParameterType) : scope.Resolve(parameter.ParameterType);

    static MethodInfo[] Find(Type type)
    {
        List<MethodInfo> found = [];
        for (var level = type; level != null; level = level.BaseType)
        {
            var own = level.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(method => method.Name == "Inject" && method.GetBaseDefinition() == method);
            found.InsertRange(0, own);
        }
        return [.. found];
    }
}
