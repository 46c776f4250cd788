namespace Velmora.Game.Backend;

/// <summary>What a tutorial gives so that the player can try its feature. The server gives it once.</summary>
public sealed class AwardCurrencyForFtueQuery(string ftueTutorialType) : BackendMutation<string>(
    "user.dropCurrencyForFtueTutorial",
    "mutation User($ftueTutorialType: FtueTutorialType!) { user { dropCurrencyForFtueTutorial(ftueTutorialType: $ftueTutorialType) } }",
    new { ftueTutorialType });
