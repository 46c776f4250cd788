using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>What the card inspector is opened with. <see cref="CardInspectorService"/> fills it for a squad's card.</summary>
/// <param name="Entry">The owned card to show first.</param>
public sealed record CardInspectorViewInfo(UserFootballer Entry)
{
    /// <summary>The list that the card comes from, in its order: the player leafs through it.</summary>
    public IReadOnlyList<UserFootballer> Cards { get; init; } = [];

    /// <summary>The card that one swipe exchanges it with.</summary>
    public UserFootballer? QuickSwapFromPitch { get; init; }

    /// <summary>The place on the pitch that a swap is about. Without one it is the card's own.</summary>
    public EPitchAreaType? SelectedPitchArea { get; init; }

    /// <summary>Of the league whose squad is being built.</summary>
    public string? CountryCode { get; init; }

    /// <summary>Stats show apart what the card's skills add.</summary>
    public bool ShowBoostedStat { get; init; } = true;

    /// <summary>The card comes from the album, or from the list beside it.</summary>
    public bool FromCollectionState { get; init; }

    /// <summary>The card stands on the pitch, and a swap takes it off. Without a place it comes from a list, and a swap brings it on.</summary>
    public InspectedPlace? Place { get; init; }

    /// <summary>The card has just been injured in a match, which waits for its substitute.</summary>
    public MatchInjury? Injury { get; init; }

    /// <summary>None of them can come on again in the match that is being played.</summary>
    public IReadOnlyList<UserFootballer> InjuredInMatch { get; init; } = [];

    /// <summary>Called when the inspector has gone.</summary>
    public Action? OnCloseCallback { get; init; }
}

/// <param name="IsSentOff">The card has seen red in this match: nobody may come on for it.</param>
public sealed record InspectedPlace(SquadRosterEntry? RosterEntry, int SlotIndex, bool IsMidMatch, bool IsSentOff = false);

/// <param name="OnSubstitute">Hears the ids of who leaves and who comes.</param>
public sealed record MatchInjury(Action<string, string> OnSubstitute);
