using System.ComponentModel;
using System.Reflection;

namespace Velmora.Game.App;

public static class EnumsExtensions
{
    /// <summary>The text of the value's <see cref="DescriptionAttribute"/>, or its name.</summary>
    public static string GetEnumDescription<T>(this T value) where T : struct, Enum =>
        typeof(T).GetField(value.ToString())?.GetCustomAttribute<DescriptionAttribute>()?.Description ?? value.ToString();
}
