namespace Velmora.Game.Cards;

/// <summary>The stamina of a whole squad was bought.</summary>
/// <param name="SquadStaminaLevel">Before.</param>
public readonly record struct AnalyticTeamRefillStaminaPurchasedAnalyticEvent(
    int RefillCost, float SquadStaminaLevel, string CurrencyType, string Location, string RefillType, int RefillPlayerNumber);

/// <summary>The stamina of one card was bought.</summary>
/// <param name="StaminaLevel">Before.</param>
/// <param name="Position">"squad" or "collection".</param>
public readonly record struct AnalyticRefillStaminaEvent(
    int RefillCost, float StaminaLevel, string CardName, string Edition, string Position, string PrimaryPosition, string CurrencyType, string Location, int RiskOfInjury);

/// <summary>An injured footballer was healed, or taken off the pitch.</summary>
/// <param name="Choice">"heal" or "swap".</param>
/// <param name="Position">Where he stood, if on the pitch.</param>
public readonly record struct AnalyticInjuryHealedOrSwapEvent(
    string Choice, string CardName, string Edition, string? Position, string PrimaryPosition, bool DoneInMatch, string? CurrencyType, int RefillCost, string Location);
