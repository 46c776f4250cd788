using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <param name="EditionTemplates">The look of each edition, by the name under which a swap asks for it.</param>
public sealed record SwapsConfig(Dictionary<TagTypes, SwapsConfig.TagsData> SwapsTileTags, Dictionary<string, string> EditionTemplates)
{
    public sealed record TagsData(string LocTerm, [property: JsonConverter(typeof(ColorJsonConverter))] Color Color);

    public EditionLook? LookOf(string edition) => EditionLook.TryFindEdition(EditionTemplates.GetValueOrDefault(edition));

    /// <summary>Those that have no entry are left out.</summary>
    public IEnumerable<TagsData> TagsOf(ScheduledSwap swap) =>
        new[] { swap.IsRepeatable ? TagTypes.Repeatable : TagTypes.None, swap.Difficulty }.Select(SwapsTileTags.GetValueOrDefault).OfType<TagsData>();
}
