using Velmora.Game.Squad;

namespace Velmora.Game.Tutorial;

/// <summary>Also a refill that has failed ends it.</summary>
public sealed class WaitForStaminaRefilled : WaitForDeed<StaminaRefilledEvent>;
