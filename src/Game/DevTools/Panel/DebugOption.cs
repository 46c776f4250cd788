using System.ComponentModel;
using System.Globalization;
using System.Reflection;

namespace Velmora.Game.DevTools;

/// <summary>One line of the panel: a value of a group, or an action.</summary>
public sealed record DebugOption(object Group, MemberInfo Member, string Category)
{
    public string Label => Member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? Member.Name;

    /// <summary>An action has none.</summary>
    public object? Value
    {
        get => (Member as PropertyInfo)?.GetValue(Group);
        set => ((PropertyInfo)Member).SetValue(Group, value);
    }

    public string Text => Convert.ToString(Value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>Values first, then actions, each in the order of the group's class.</summary>
    public static IEnumerable<DebugOption> Of(object group) =>
        from member in @group.GetType().GetMembers()
        let category = member.GetCustomAttribute<CategoryAttribute>()
        where category != null
        orderby member is MethodInfo, member.MetadataToken
        select new DebugOption(@group, member, category.Category);

    /// <summary>What isn't a value of the option's kind changes nothing.</summary>
    public void Write(string text)
    {
        if (Value is string) Value = text;
        else if (Value is int && int.TryParse(text, CultureInfo.InvariantCulture, out var whole)) Value = whole;
        else if (Value is float && float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)) Value = number;
    }

    public Task Run() => ((MethodInfo)Member).Invoke(Group, BindingFlags.DoNotWrapExceptions, null, null, null) as Task ?? Task.CompletedTask;
}
