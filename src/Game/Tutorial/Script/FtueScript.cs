/*
 * Turns the XML text into a tree of objects by reflection. Parse reads the root element; Read
 * matches attributes and children to properties, converts them and calls itself for each child, so
 * the inner objects are made before their owner is filled. Only then does CheckIds go over the XML
 * once more for rules that span the whole script. What the checks here refuse ends in Broken,
 * which names the line and the element.
 */
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Xml;
using System.Xml.Linq;
using Velmora.Game.Analytics;

namespace Velmora.Game.Tutorial;

/// <summary>
/// Reads the tutorial's script, and refuses a broken one. An element is a class of this namespace, its attributes and children are the public
/// properties; what is <c>required</c> must be there. The README beside the script tells the rest.
/// </summary>
public static class FtueScript
{
    /// <summary>
    /// Abstract classes are left out because they can't be created; static ones count as abstract
    /// too.
    /// </summary>
    static readonly Dictionary<string, Type> Kinds = typeof(FtueScript).Assembly.GetExportedTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false, IsNested: false } && type.Namespace == typeof(FtueScript).Namespace)
        .ToDictionary(type => type.Name);

    public static FtueAsset Load() => Parse(File.ReadAllText(Path.Combine(DataFolder.Content, "tutorial", "script.xml")));

    public static FtueAsset Parse(string text)
    {
        // Without SetLineInfo the elements carry no line numbers, and Broken couldn't tell where
        // the fault is.
        var root = XElement.Parse(text, LoadOptions.SetLineInfo);
        var asset = Read(root) as FtueAsset ?? throw Broken(root, "is no FtueAsset");
        CheckIds(root);
        return asset;
    }

    static void CheckIds(XElement root)
    {
        // The ids are gathered in a first pass, so that a Component may point to a step further
        // down. They are compared as numbers: 7 and 07 clash.
        HashSet<object> ids = [];
        foreach (var id in root.Descendants().Attributes(nameof(IFtueNode.Guid)))
            if (id.Value == "0" || !ids.Add(Convert(id.Value, typeof(SerializableGuid)))) throw Broken(id.Parent!, $"has the id {id.Value}, which is taken");
        foreach (var element in root.Descendants())
        {
            // The mere presence of either attribute calls for a Guid, whatever its value.
            var needsId = (element.Attribute(nameof(IFtueNode.Target)) ?? element.Attribute(nameof(BaseFtueAction.SaveGuidWhenCompleted))) != null;
            if (needsId && element.Attribute(nameof(IFtueNode.Guid)) == null) throw Broken(element, "needs a Guid");
            if (element.Attribute("Component") is { } other && !ids.Contains(Convert(other.Value, typeof(SerializableGuid))))
                throw Broken(element, $"asks for the id {other.Value}, which nothing has");
        }
    }

    static object Read(XElement element)
    {
        var kind = KindOf(element);
        // The kind's own properties come before inherited ones, which decides where an unnamed
        // child goes when several would take it.
        var members = kind.GetProperties().Where(member => member.SetMethod is { IsPublic: true }).OrderBy(member => member.DeclaringType != kind).ToList();
        var values = element.Attributes().ToDictionary(
            attribute => members.Find(member => member.Name == attribute.Name) ?? throw Broken(element, $"has no {attribute.Name}"), attribute => (object)attribute);
        // A child named after its member is only a wrapper, and its content is taken; another
        // child is itself the value. Both sorts may feed one member, in the order of the script.
        foreach (var children in element.Elements().GroupBy(child => MemberFor(child, members)))
            values[children.Key] = children.SelectMany(child => child.Name == children.Key.Name ? ContentOf(child) : [child]).ToList();
        // Reflection doesn't enforce required members when it creates an object, so they are
        // checked by hand.
        if (members.Find(member => member.IsDefined(typeof(RequiredMemberAttribute)) && !values.ContainsKey(member)) is { } missing)
            throw Broken(element, $"lacks its {missing.Name}");

        var made = Activator.CreateInstance(kind)!;
        foreach (var (member, value) in values)
            member.SetValue(made, value is XAttribute attribute ? Read(attribute, member.PropertyType) : Read((List<XElement>)value, member.PropertyType));
        return made;
    }

    /// <summary>A child names its member, or else goes into the first that takes its kind.</summary>
    static PropertyInfo MemberFor(XElement child, List<PropertyInfo> members) =>
        members.Find(member => member.Name == child.Name)
        ?? members.Find(member => (member.PropertyType.GetElementType() ?? member.PropertyType).IsAssignableFrom(KindOf(child)))
        ?? throw Broken(child, $"can't stand in {child.Parent!.Name}");

    /// <summary>
    /// An empty wrapper is refused, so the lists handed to Read hold at least one element.
    /// </summary>
    static IEnumerable<XElement> ContentOf(XElement slot) => slot.HasElements ? slot.Elements() : throw Broken(slot, "is empty");

    /// <summary>
    /// An array member takes all the elements, and a single one goes in as it is. Several actions
    /// or requirements for a single member are wrapped: two requirements inside a
    /// LogicNotRequirement become one MultipleRequirements, so the not applies to both together.
    /// </summary>
    static object Read(List<XElement> elements, Type type)
    {
        var one = type.GetElementType() ?? type;
        if (elements.Find(element => !one.IsAssignableFrom(KindOf(element))) is { } stranger) throw Broken(stranger, $"is no {one.Name}");
        var all = ArrayOf(one, [.. elements.Select(Read)]);
        return all switch
        {
            _ when type.IsArray => all,
            { Length: 1 } => all.GetValue(0)!,
            BaseFtueAction[] actions => new MultipleActions { Actions = actions },
            FtueRequirement[] requirements => new MultipleRequirements { Requirement = requirements },
            _ => throw Broken(elements[1], "is one too many"),
        };
    }

    static object Read(XAttribute attribute, Type type)
    {
        // Convert knows nothing of the script, so its failures are told again here with line and
        // attribute.
        try
        {
            return Convert(attribute.Value, type);
        }
        catch (Exception failure) when (failure is FormatException or OverflowException or InvalidCastException)
        {
            throw Broken(attribute.Parent!, $"has {attribute}, and there is no such {(type.GetElementType() ?? type).Name}");
        }
    }

    /// <summary>
    /// Arrays are split at spaces and converted word by word: "3 5" for an int array gives 3 and 5.
    /// Enums go by exact name, so a number is refused although Enum.Parse would take it. Numbers
    /// are read in the invariant culture, whatever the player's device uses.
    /// </summary>
    static object Convert(string text, Type type) => type switch
    {
        _ when type.GetElementType() is { } one => ArrayOf(one, [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => Convert(word, one))]),
        _ when Nullable.GetUnderlyingType(type) is { } plain => Convert(text, plain),
        _ when type == typeof(SerializableGuid) => new SerializableGuid(long.Parse(text, CultureInfo.InvariantCulture)),
        _ when type == typeof(AnalyticsEvent) => ReadRecord(text.Split(' ')),
        { IsEnum: true } => Enum.IsDefined(type, text) ? Enum.Parse(type, text) : throw new FormatException(),
        _ => System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture),
    };

    /// <summary>
    /// The first word names a public method of AnalyticsEvents, the others are its string
    /// arguments: "A b c" calls A("b", "c"). No method with that many strings is a format error.
    /// </summary>
    static object ReadRecord(string[] words) =>
        typeof(AnalyticsEvents).GetMethod(words[0], [.. words.Skip(1).Select(_ => typeof(string))])?.Invoke(null, words[1..]) ?? throw new FormatException();

    /// <summary>
    /// A property of type T[] won't take an object[], so the items are copied into an array of the
    /// exact type.
    /// </summary>
    static Array ArrayOf(Type type, object[] items)
    {
        var array = Array.CreateInstance(type, items.Length);
        Array.Copy(items, array, items.Length);
        return array;
    }

    static Type KindOf(XElement element) => Kinds.GetValueOrDefault(element.Name.LocalName) ?? throw Broken(element, "is no kind that the game knows");

    static InvalidDataException Broken(XElement element, string why) => new($"The tutorial's script, line {((IXmlLineInfo)element).LineNumber}: {element.Name} {why}.");
}
