using System.Reflection;

namespace Velmora.Tests;

/// <summary>A view service that shows nothing and notes what it is asked for.</summary>
public class ViewCalls : DispatchProxy
{
    readonly List<string> _names = [];

    public static IViewService Create() => Create<IViewService, ViewCalls>();

    public static IReadOnlyList<string> Of(IViewService views) => ((ViewCalls)(object)views)._names;

    protected override object? Invoke(MethodInfo? method, object?[]? arguments)
    {
        _names.Add(method!.Name);
        return method.ReturnType == typeof(bool) ? false : Task.CompletedTask;
    }
}
