using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>A card in a slot was pressed.</summary>
/// <param name="SlotId">From 0.</param>
public readonly record struct SwapsSlotCardSelected(ICardComponent CardComponent, int SlotId);

/// <summary>The player has looked at a placed card.</summary>
/// <param name="UserCardId">The card to take out of its slot; empty when it stays.</param>
public readonly record struct SwapsSlotCardRemoved(string UserCardId);

public readonly record struct SwapsWidgetClickedAnalyticEvent;

public readonly record struct SwapsOverviewTileClickedAnalyticEvent(string SwapName, string Difficulty, bool Repeatable, float TimeLeftInHours);

public readonly record struct SwapsPlacedCardAnalyticsEvent(string SwapName, string Difficulty, bool Repeatable, float TimeLeftInHours, int CardOVR);

public readonly record struct SwapsRemovedCardAnalyticsEvent(string SwapName, string Difficulty, bool Repeatable, float TimeLeftInHours);

public readonly record struct SwapsConfirmSwapAnalyticsEvent(
    string SwapName, string Difficulty, bool Repeatable, float TimeLeftInHours, float CardsAverageOVR, int CardsBurned, int CardsRewarded, int HighestOVRFromReward);
