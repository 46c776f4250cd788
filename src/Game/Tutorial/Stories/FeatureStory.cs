/*
 * Turns a story's page records into the pages that the base class plays. Fill picks the narrator
 * first, the scout or the guide, because a page without pictures shows that same figure. Picture
 * then chooses a control by the page's layout, and Thing makes one control from each picture name.
 * OnBoardingService awaits this before it shows the view, which turns to the first page at once.
 */
using Avalonia.Controls;
using Avalonia.Layout;
using Avalonia.Media;
using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.TalentScout;
using Velmora.Game.UI;

namespace Velmora.Game.Tutorial;

/// <summary>A story that the club's own guide tells, from the pages of its record.</summary>
public sealed class FeatureStory : StoryIntroPoolableObject
{
    const string OwnCard = "card";

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public void Fill(OnBoardingData story, IEnumerable<StoryPageData> pages)
    {
        var scout = story.Type == EOnBoarding.TalentScout ? TalentScoutOnboardingPopup.Narrator(_scout.CurrentTalentScoutEvent?.IsActive == true) : null;
        if (scout != null) SetNarrator(scout.Seed, Pictures.Portrait(scout));
        else SetGuideAsNarrator(isNamed: !story.IsNameless);
        SetPages(story, [.. pages.Select(page =>
            new StoryPage(Picture(page), Terms.Get(page.Term) + TalentScoutOnboardingPopup.TimerText(page), page.Sound, page.Layout == EStoryLayout.Town ? Pictures.Town() : null))]);

        // The order of the cases matters: Town and Points win whatever the pictures are, while
        // Team or Rivals with null pictures fall through to the narrator's figure.
        Control? Picture(StoryPageData page) => (page.Layout, page.Pictures) switch
        {
            (EStoryLayout.Town, _) => null,
            (EStoryLayout.Points, _) => new StoryPoints(_player.ClubCrest),
            (EStoryLayout.Team, { } names) => new StoryTeam(names.Select(Thing)),
            (EStoryLayout.Rivals, { } names) => new StoryRivals(names.Select(Thing)),
            (_, [_, ..] names) => new StoryFan(names.Select(Thing)),
            _ => scout != null ? new Image { Source = Pictures.Portrait(scout), VerticalAlignment = VerticalAlignment.Bottom } : Guide(),
        };
    }

    /// <summary>
    /// A picture is in the visual tree only while its page is shown, so the figure wakes on arrival
    /// and is disposed of on leaving.
    /// </summary>
    GuideFigure Guide()
    {
        var guide = _instantiator.Instantiate<GuideFigure>();
        guide.Speech = Words;
        guide.AttachedToVisualTree += (_, _) => guide.Wake();
        guide.DetachedFromVisualTree += (_, _) => guide.Dispose();
        return guide;
    }

    Control Thing(string name, int place)
    {
        if (name.Split(':') is ["icon", var icon, var color])
            return new Roundel { [Roundel.IconProperty] = new IconExtension(Enum.Parse<MaterialIconKind>(icon)).ProvideValue(), Foreground = Brush.Parse(color), Background = null };
        if (name != OwnCard) return new Image { Source = new Sprite(name).Image };
        var card = _instantiator.Instantiate<Card2DComponent>();
        var best = _player.UserFootballers.OrderByDescending(footballer => footballer.CardData.OverallRating);
        // The place counts every picture of the page, not just cards: "card", "ball", "card" shows
        // the best and the third best. A place beyond the squad leaves the card without data.
        if (best.ElementAtOrDefault(place) is UserFootballer footballer) card.SetData(footballer.CardData, showXpIcon: false);
        card.Width = 640;
        return card;
    }
}
