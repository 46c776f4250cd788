using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>The league's guide, and what he says.</summary>
public partial class EndOfSeasonAdviceElement : UserControl
{
    [Inject] readonly CacheService _cache = null!;

    public EndOfSeasonAdviceElement() => InitializeComponent();

    public async Task Init(string advice, Story story)
    {
        (Speaker.Text, Advice.Text) = (story.Character.Name, advice == "" ? "" : Terms.Get(advice));
        Assistant.Source = await _cache.LoadTextureFromUrl(story.Character.SmallImage);
        Portrait.IsVisible = Assistant.Source != null;
    }
}
