namespace Velmora.Game.Tutorial;

/// <summary>The stories that the game can tell: a new one is an entry in the record of this name.</summary>
public sealed record OnBoardingConfigAsset(List<OnBoardingData> OnBoardingList);

/// <param name="Pages">Those of a league's story and the narrator's get their words when they are told.</param>
/// <param name="AudioState">A group and its value, as "GROUP=VALUE".</param>
/// <param name="IsNameless">The narrator hasn't introduced herself yet.</param>
public sealed record OnBoardingData(
    EOnBoarding Type, List<StoryPageData> Pages, string? AmbientStartEvent = null, string? AmbientStopEvent = null, string? AudioState = null, bool IsNameless = false);

/// <param name="Pictures">
/// The one in the light first, then those to its left and right: sprites, or "card" for one of the player's best. Without any, the narrator stands there.
/// </param>
/// <param name="NewCardHours">The time between two deals, on the page of the scout that tells it.</param>
public sealed record StoryPageData(string Term = "", string[]? Pictures = null, string? Sound = null, int NewCardHours = 0, EStoryLayout Layout = EStoryLayout.Fan);

public enum EStoryLayout
{
    Fan,

    /// <summary>The two at the sides are the large ones.</summary>
    Rivals,

    /// <summary>Eleven faces, the front row first.</summary>
    Team,

    /// <summary>What a win, a draw and a defeat bring. It needs no pictures.</summary>
    Points,

    /// <summary>The town at night fills the stage. It needs no pictures.</summary>
    Town,
}
