namespace Velmora.Game.Tutorial;

/// <summary>The stories that the game can tell: a new one is an entry in the record of this name.</summary>
public sealed record OnBoardingConfigAsset(List<OnBoardingData> OnBoardingList);

/// <param name="Pages">Those of a league's story and the narrator's get their words when they are told.</param>
/// <param name="AudioState">A group and its value, as "GROUP=VALUE".</param>
public sealed record OnBoardingData(
    EOnBoarding Type, List<StoryPageData> Pages, string? AmbientStartEvent = null, string? AmbientStopEvent = null, string? AudioState = null);

/// <param name="Pictures">
/// The one in the light first, then those to its left and right: sprites, or "card" for one of the player's best. Without any, the narrator stands there.
/// </param>
/// <param name="NewCardHours">With the minutes: the time between two deals, on the page of the scout that tells it.</param>
/// <param name="ShowsRivals">The two at the sides are the large ones.</param>
public sealed record StoryPageData(string Term = "", string[]? Pictures = null, string? Sound = null, int NewCardHours = 0, int NewCardMinutes = 0, bool ShowsRivals = false);
