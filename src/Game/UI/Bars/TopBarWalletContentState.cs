namespace Velmora.Game;

/// <summary>Which counters the top bar's wallet shows.</summary>
public enum TopBarWalletState
{
    Default = 0,
    FillStamina = 1,
    HealInjury = 2,
    BoosterBundle = 3,
    TalentScout = 4,
    Shop = 5,
}

/// <summary>What a screen wants to see in the top bar's wallet. Screens that changed it write the default back when they leave.</summary>
public readonly record struct TopBarWalletContentState(
    TopBarWalletState TopBarWalletState = TopBarWalletState.Default,
    int AmountOfStaminaBooster = 0,
    int AmountOfInjuryBooster = 0,
    int AmountOfTalentTokens = 0,
    bool ShowGems = false,
    bool ShowWorldStageCurrency = false);
