using Velmora.Game.Cards;

namespace Velmora.Game.Tutorial;

/// <summary>Also an upgrade that has failed ends it.</summary>
public sealed class WaitForCardUpgraded : WaitForDeed<CardUpgradedEvent>;
