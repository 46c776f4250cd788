using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>The balance of one currency, or of coins (and tokens) when none is named. The boosters always come with it.</summary>
public sealed class GetUserWalletQuery(CurrencyType currencyType, bool includeToken = false) : BackendQuery<GetWalletResponse>(
    "user",
    $$"""
    query User ($input:UserWalletRequestInput!) { user {
      userWallets(userWalletRequestInput:$input) { {{Selection.Wallet}} }
      userBoosters { {{Selection.Boosters}} }
    } }
    """,
    new { input = new { currencies = GetFilters(currencyType, includeToken) } })
{
    static string[] GetFilters(CurrencyType currencyType, bool includeToken) => currencyType switch
    {
        CurrencyType.None when includeToken => ["COINS", "TALENT_TOKENS"],
        CurrencyType.StaminaRefill or CurrencyType.InjuryHeal => ["COINS"],
        _ => [DataUtil.CurrencyTypeToCurrencyFilter(currencyType)],
    };
}

/// <summary>All balances and boosters, when nobody waits for them.</summary>
public sealed class GetAllWalletsQuery() : BackendQuery<GetWalletResponse>(
    "user", $$"""query User { user { userWallets { {{Selection.Wallet}} } userBoosters { {{Selection.Boosters}} } } }""")
{
    public override bool IsQuiet => true;
}

public sealed class GetWalletResponse
{
    public List<UserWallet> UserWallets { get; set; } = [];
    public UserBoosters UserBoosters { get; set; } = new(null);
}
