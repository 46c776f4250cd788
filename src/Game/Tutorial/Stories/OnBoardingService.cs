using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;

namespace Velmora.Game.Tutorial;

/// <summary>The player has heard a league's story to its end.</summary>
public readonly record struct LeagueOnboardingFinishedEvent;

/// <summary>Tells stories, one after the other, and remembers those that the player has heard to their end.</summary>
public sealed class OnBoardingService(
    ContentCatalogue catalogue, IViewService views, ISceneObjectInstantiator instantiator, InputService input, PreferenceStore preferences, Frames frames, Bus bus)
{
    OnBoardingConfigAsset? _config;
    bool _isTelling;

    /// <summary>The terms of the narrator's next story, one for each page.</summary>
    public IReadOnlyList<string> DynamicNarratorTexts { get; private set; } = [];

    public static bool IsDuelo(EOnBoarding type) => type is EOnBoarding.Duelo or EOnBoarding.DueloTorvane or EOnBoarding.DueloXmas2024 or EOnBoarding.DueloEnglandItaly;

    public static bool IsReusableStory(EOnBoarding type) =>
        type is EOnBoarding.GenericNarrator or EOnBoarding.StaminaFtue or EOnBoarding.CardUpgradeFtue01 or EOnBoarding.CardUpgradeFtue02;

    public void SetDynamicNarratorTextsLoc(IReadOnlyList<string> terms) => DynamicNarratorTexts = terms;

    public bool CanStartOnBoarding(EOnBoarding type) => !preferences.Has(type.ToString()) || IsDuelo(type) || IsReusableStory(type);

    public bool HasSeenLeagueStory(int leagueId) => preferences.Has(LeagueKey(leagueId));

    /// <param name="callback">Called when the story was heard to its end.</param>
    /// <param name="forced">The player has opened it: it is told also if he knows it, and he may leave it.</param>
    public async Task StartOnBoardingAsync(EOnBoarding type, Action? callback = null, bool forced = false)
    {
        if (!forced && !CanStartOnBoarding(type)) return;
        if (await Tell<FeatureStory>(type, type.ToString(), Fill, forced)) callback?.Invoke();

        Task Fill(FeatureStory story, OnBoardingData data)
        {
            story.Fill(data, type == EOnBoarding.GenericNarrator ? DynamicNarratorTexts.Select(term => new StoryPageData(term)) : data.Pages);
            return Task.CompletedTask;
        }
    }

    /// <summary>Whether the player knows it or not.</summary>
    public async Task PlayLeagueStory(LeagueConfig league)
    {
        var type = league.LeagueStartTime != null ? EOnBoarding.SpecialLeague : EOnBoarding.League;
        if (await Tell<LeagueOnboardingStoryPopup>(type, LeagueKey(league.Id), (story, data) => story.Initialize(data, league))) bus.Publish(new LeagueOnboardingFinishedEvent());
    }

    static string LeagueKey(int leagueId) => $"ONBOARDING_LEAGUE_{leagueId}";

    /// <summary>True when the player has heard it to its end.</summary>
    async Task<bool> Tell<TStory>(EOnBoarding type, string seenKey, Func<TStory, OnBoardingData, Task> fill, bool mayLeave = false) where TStory : StoryIntroPoolableObject, new()
    {
        while (_isTelling) await frames.Next();
        _isTelling = true;
        input.SetInputBlock(true);
        try
        {
            if (await Prepare(type, fill) is not { } story) return false;
            story.MayLeave = mayLeave || !IsReusableStory(type) && preferences.Has(seenKey);
            if (await views.ShowViewAsync(EViewKey.OnBoarding, new OnBoardingViewInfo(story)) is not OnBoardingView view || !await view.Ended) return false;
            preferences.Set(seenKey, 0);
            await views.DestroyViewAsync(view);
            return true;
        }
        finally
        {
            input.SetInputBlock(false);
            _isTelling = false;
        }
    }

    async Task<TStory?> Prepare<TStory>(EOnBoarding type, Func<TStory, OnBoardingData, Task> fill) where TStory : StoryIntroPoolableObject, new()
    {
        // nothing covers the screen yet
        using var block = input.Block();
        _config ??= await catalogue.LoadAsync<OnBoardingConfigAsset>(nameof(OnBoardingConfigAsset));
        if (_config.OnBoardingList.Find(entry => entry.Type == type) is not { } data)
        {
            TinyLog.Error("{0}::StartOnBoarding : unable to find on boarding asset ref of type {1}", nameof(OnBoardingService), type);
            return null;
        }
        var story = instantiator.Instantiate<TStory>();
        await fill(story, data);
        return story;
    }
}
