/*
 * Builds a league's story from pictures that are loaded before any page is made. Initialize loads
 * them side by side, sets the title and narrator, pairs each picture with its ground, and hands
 * the pages to the base class. Load and GetTraitInfos report what is missing by null or a shorter
 * list, and Initialize then puts the guide in its place.
 */
using Avalonia.Controls;
using Avalonia.Layout;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>
/// A league's guide tells of it in six pages: two words of welcome, its packs, its footballers, the traits that it boosts, a farewell.
/// A page whose picture can't be had shows the guide, or the game's emblem.
/// </summary>
public sealed class LeagueOnboardingStoryPopup : StoryIntroPoolableObject
{
    const int TraitPanels = 2;

    [Inject] readonly CacheService _cache = null!;
    [Inject] readonly SquadService _squads = null!;

    public async Task Initialize(OnBoardingData story, LeagueConfig league)
    {
        var config = LeagueService.PrepareOnboardingStoryConfig(league);
        // WhenAll keeps the order of the names, so the indexes below rely on this list: 0 to 4 are
        // the single pictures, 5 to 7 the packs.
        var pictures = await Task.WhenAll(new[]
        {
            config.StadiumBackgroundTextureUrl, config.BackgroundTextureUrl, config.CharacterSmallTextureUrl, config.CharacterLargeTextureUrl,
            config.CardsFanTextureUrl, config.CardPack1TextureUrl, config.CardPack2TextureUrl, config.CardPack3TextureUrl,
        }.Select(Load));
        var (stadium, background, icon, guide, fan) = (pictures[0], pictures[1], pictures[2], pictures[3], pictures[4]);
        // Packs that didn't load are null and drop out here: with one of three missing, the fan
        // holds two.
        var packs = pictures[5..].OfType<IImage>().Select(pack => new Image { Source = pack }).ToList();
        var traits = GetTraitInfos(league);

        Title.SetTerm(league.FullNameLocalizationTerm);
        Special.IsVisible = story.Type == EOnBoarding.SpecialLeague;
        SetNarrator(config.CharacterName, icon);
        (Control Picture, IImage? Ground)[] pages =
        [
            (Guide(), stadium),
            (Guide(), stadium),
            (packs.Count > 0 ? new StoryFan(packs) : Guide(), background),
            (fan != null ? new Image { Source = fan, Margin = new(48, 0) } : Guide(), background),
            (traits.Count > 0 ? new LeagueOnboardingTraitsPage(traits) : Guide(), background),
            (Guide(), stadium),
        ];
        // Zip stops at the shorter list, so a record with four pages tells only the first four of
        // these six. A page without intro text gets an empty one. The narrator is named where the
        // ground is the stadium; if neither ground loaded, null equals null and every page names
        // him.
        SetPages(
            story,
            [.. pages.Zip(story.Pages).Select((page, i) => new StoryPage(page.First.Picture, config.IntroText.ElementAtOrDefault(i) ?? "", page.Second.Sound, page.First.Ground, NamesNarrator: page.First.Ground == stadium))],
            config.TextDisplayColor);

        Control Guide() => guide != null ? new Image { Source = guide, VerticalAlignment = VerticalAlignment.Bottom } : new StoryFan([new Image { Source = Pictures.Emblem }]);
    }

    /// <summary>A pack is named by its key, anything else by its address.</summary>
    async Task<IImage?> Load(string name) =>
        RewardUtils.PacksEditionConfig.PackDataKeyExist(name) && RewardUtils.PacksEditionConfig.TryGetPackTexture(name, out var pack)
            ? pack.Image
            : await _cache.LoadTextureFromUrl(name);

    /// <summary>The page is made for a pair.</summary>
    List<LeagueOnboardingTraitInfo> GetTraitInfos(LeagueConfig league)
    {
        List<LeagueOnboardingTraitInfo> infos = [];
        // Any count but two gives an empty list, and the guide stands on the traits page instead.
        if (league.Story.TraitsEffects.Count != TraitPanels) return infos;
        foreach (var effect in league.Story.TraitsEffects)
        {
            // An unknown trait is logged and left out, so the page can still appear with the other
            // one alone.
            if (_squads.TryGetTraitConfig(effect.TraitId, out var trait)) infos.Add(new(Terms.Get(trait.NameLocTerm), effect.EffectMultiplier, trait.Icon));
            else TinyLog.Error("League onboarding story trait ID {0} not found.", effect.TraitId);
        }
        return infos;
    }
}
