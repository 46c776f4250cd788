namespace Velmora.Tests;

public sealed partial class Journey
{
    /// <summary>The player has just this much, and the game knows.</summary>
    public async Task Have(int coins, int gems)
    {
        await Change(club => (club.Wallet["COINS"], club.Wallet["GEMS"]) = (coins, gems));
        await While(Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.COINS));
        await While(Get<PlayerManager>().RefreshPlayerWallet(currencyType: CurrencyType.GEMS));
    }

    /// <summary>Comes home as a new guest with this much, and waits until the game knows what is for sale.</summary>
    public async Task<ShopService> SignInToBuy(int coins, int gems)
    {
        await SignIn();
        await SeeHome();
        await Have(coins, gems);
        return Get<ShopService>();
    }

    /// <summary>What the server holds.</summary>
    public (int Coins, int Gems) Money => (Stored.Wallet["COINS"], Stored.Wallet["GEMS"]);

    public Task Show<TArgs>(EViewKey key, TArgs args) where TArgs : class => While(Get<IViewService>().ShowViewAsync(key, args));
}
