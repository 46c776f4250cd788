namespace Velmora.Game.Cards;

public readonly record struct TrainingViewOpenedAnalyticEvent;

/// <summary>A card has risen while the training screen was open.</summary>
public readonly record struct TrainingUpgradeAnalyticEvent(int NewTier, string UserCardId);

/// <summary>The player looks at a card that can't rise yet.</summary>
public readonly record struct TrainingNotUpgradableCardClickedAnalyticEvent(int CurrentTier, string UserCardId);
