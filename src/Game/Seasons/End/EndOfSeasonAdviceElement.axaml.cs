/*
 * Shows the guide with his name, his words and his portrait, all set by one call to Init. The
 * texts appear at once, while the portrait may first have to come from the cache.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Seasons;

/// <summary>The league's guide, and what he says.</summary>
public partial class EndOfSeasonAdviceElement : UserControl
{
    [Inject] readonly CacheService _cache = null!;

    public EndOfSeasonAdviceElement() => InitializeComponent();

    /// <param name="isBrisa">She has a face of her own.</param>
    public async Task Init(string advice, Story story, bool isBrisa = false)
    {
        (Speaker.Text, Advice.Text) = (StringToLocalizationKey.LocalizeGuide(story.Character.Name), advice == "" ? "" : Terms.Get(advice));
        // While the picture loads, the old portrait stays; when none comes, the frame is hidden.
        Assistant.Source = isBrisa ? App.Pictures.GuideHead(Art.GuideFace.Smiling) : await _cache.LoadTextureFromUrl(story.Character.SmallImage);
        Portrait.IsVisible = Assistant.Source != null;
    }
}
