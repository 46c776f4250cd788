using Velmora.Game.Backend;

namespace Velmora.Game.UI;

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

/// <summary>What a screen wants to see in the top bar's wallet. One that changed it writes the default back when it leaves.</summary>
/// <param name="ShowGems">Shows the gems beside the boosters.</param>
/// <param name="ShowCoins">Likewise the coins.</param>
public readonly record struct TopBarWalletContentState(TopBarWalletState TopBarWalletState, bool ShowGems = false, bool ShowWorldStageCurrency = false, bool ShowCoins = false)
{
    public bool Shows(CurrencyType currency) => currency switch
    {
        CurrencyType.COINS => IsMoney || ShowCoins,
        CurrencyType.GEMS => IsMoney || ShowGems,
        CurrencyType.TALENT_TOKENS => TopBarWalletState == TopBarWalletState.TalentScout,
        CurrencyType.StaminaRefill => TopBarWalletState is TopBarWalletState.FillStamina or TopBarWalletState.BoosterBundle,
        CurrencyType.InjuryHeal => TopBarWalletState is TopBarWalletState.HealInjury or TopBarWalletState.BoosterBundle,
        CurrencyType.WORLD_STAGE_CURRENCY => ShowWorldStageCurrency && TopBarWalletState != TopBarWalletState.Default,
        _ => false,
    };

    bool IsMoney => TopBarWalletState is TopBarWalletState.Default or TopBarWalletState.TalentScout or TopBarWalletState.Shop;
}
