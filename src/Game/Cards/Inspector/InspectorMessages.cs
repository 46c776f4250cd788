using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The player looks at a card closely.</summary>
public readonly record struct DetailedCardClickedEvent;

/// <summary>An upgrade that was started from a screen has ended, and the screen is back.</summary>
/// <param name="Success">The card has risen.</param>
public readonly record struct CardUpgradedEvent(bool Success);

/// <summary>A card has risen while the inspector showed it.</summary>
/// <param name="FastTrack">Missing experience was bought.</param>
public readonly record struct UpgradeAnalyticEvent(CardData CardData, int NewTier, bool FastTrack);
