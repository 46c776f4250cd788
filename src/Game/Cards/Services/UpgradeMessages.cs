using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The server has raised a card, and its new data is there.</summary>
/// <param name="FastTrack">Missing experience was bought.</param>
public readonly record struct SendUpgradeAnalytic(CardData CardData, int NewTier, bool FastTrack);

/// <summary>An upgrade has been accepted and shown.</summary>
public readonly record struct UpgradeCompleted;

/// <summary>The player has picked one of two skills.</summary>
public readonly record struct SelectSkillAnalyticEvent(Skill SkillChosen, Skill SkillSkipped, CardData CardData);
