using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>What the card inspector (<see cref="EViewKey.CardInspector"/>) is opened with.</summary>
/// <param name="Entry">The owned card to show first.</param>
public sealed record CardInspectorViewInfo(UserFootballer Entry)
{
    /// <summary>The list that the card comes from, in its order: the player leafs through it.</summary>
    public IReadOnlyList<UserFootballer> Cards { get; init; } = [];

    /// <summary>Stats show apart what the card's skills add.</summary>
    public bool ShowBoostedStat { get; init; } = true;

    /// <summary>Called when the inspector has gone.</summary>
    public Action? OnCloseCallback { get; init; }
}
