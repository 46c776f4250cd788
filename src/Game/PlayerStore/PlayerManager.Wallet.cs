using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.PlayerStore;

/// <summary>Currencies and boosters. The server owns every balance.</summary>
public sealed partial class PlayerManager
{
    /// <summary>How much of a currency or booster the player has to spend, in whole numbers.</summary>
    public int GetUserUserCurrency(CurrencyType currencyType) =>
        FindWallet(currencyType) is { } wallet ? (int)Math.Floor(wallet.AvailableBalance) : FindBooster(DataUtil.CurrencyTypeToCurrencyFilter(currencyType))?.Quantity ?? 0;

    /// <summary>How many boosters the player has, and up to how many he can win. Both are 0 for what is no booster.</summary>
    public (int Quantity, int Cap) GetUserBoosterAmountAndCap(CurrencyType currencyType) =>
        currencyType is CurrencyType.StaminaRefill or CurrencyType.InjuryHeal && FindBooster(DataUtil.CurrencyTypeToCurrencyFilter(currencyType)) is { } booster
            ? (booster.Quantity, booster.RewardCap)
            : default;

    /// <summary>The player can't take any more boosters of this kind. A cap of 0 is none.</summary>
    public bool IsBoosterCapReached(CurrencyType currencyType) => GetUserBoosterAmountAndCap(currencyType) is (var quantity, > 0 and var cap) && quantity >= cap;

    /// <summary>Asks for a currency's balance, or for coins when none is named, and tells everybody.</summary>
    /// <param name="coinGainedWorldPos">Where what was gained flies from.</param>
    /// <param name="animCompletedCallback">Called once: when the flight has landed, or at once when there is none.</param>
    /// <param name="gain">How much flies, when the balance holds more that is still to be shown.</param>
    public async Task RefreshPlayerWallet(
        Point? coinGainedWorldPos = null, Action? animCompletedCallback = null, CurrencyType currencyType = CurrencyType.None,
        bool includeTokens = false, bool updateBoosters = true, bool ignoreUpdateEvent = false, int? gain = null)
    {
        var data = _data;
        var answer = (await _queryManager.Send(new GetUserWalletQuery(currencyType, includeTokens))).Data;
        if (answer != null) Merge(answer, data, updateBoosters);
        var isTold = answer != null && data == _data && !ignoreUpdateEvent;
        var flies = isTold && coinGainedWorldPos != null;
        if (isTold)
        {
            var told = currencyType == CurrencyType.None ? CurrencyType.COINS : currencyType;
            _bus.Publish(new PlayerWalletUpdatedEvent(told, coinGainedWorldPos, flies ? animCompletedCallback : null, gain));
        }
        if (!flies) animCompletedCallback?.Invoke();
    }

    /// <summary>Shows a gain at once; the server's balance follows silently.</summary>
    public Task RefreshPlayerWalletWithPrediction(
        int amount, CurrencyType currencyType, Point? coinGainedWorldPos = null, Action? animCompletedCallback = null,
        bool includeTokens = false, bool updateBoosters = true)
    {
        // a slow answer must not take it back in the meantime
        if (FindWallet(currencyType) is { } wallet) wallet.AvailableBalance += amount;
        else if (FindBooster(DataUtil.CurrencyTypeToCurrencyFilter(currencyType)) is { } booster) booster.Quantity += amount;
        _bus.Publish(new UpdateCurrencyLocally(currencyType, amount, coinGainedWorldPos, animCompletedCallback));
        return RefreshPlayerWallet(null, null, currencyType, includeTokens, updateBoosters, ignoreUpdateEvent: true);
    }

    /// <summary>Adds to a booster's quantity, or takes from it, until the server's number comes.</summary>
    public void RefreshBoostersLocally(string currency, int quantity)
    {
        if (FindBooster(currency) is not { } booster) return;
        booster.Quantity += quantity;
        _bus.Publish(new PlayerWalletUpdatedEvent(DataUtil.CurrencyFilterToCurrencyType(currency)));
    }

    async Task RefreshAllWallets()
    {
        var data = _data;
        if ((await _queryManager.Send(new GetAllWalletsQuery())).Data is not { } answer)
        {
            Detached.Run(() => AskAgain(data));
            return;
        }
        Merge(answer, data, updateBoosters: true);
        if (data == _data) _bus.Publish(new PlayerWalletUpdatedEvent(CurrencyType.COINS));
    }

    UserWallet? FindWallet(CurrencyType currencyType)
    {
        var name = currencyType == CurrencyType.TALENT_TOKENS ? "TalentTokens" : DataUtil.CurrencyTypeToCurrencyFilter(currencyType);
        return _data.Wallets.Find(wallet => wallet.Currency == name);
    }

    Booster? FindBooster(string name) => _data.Boosters.Find(booster => booster.BoosterType == name);

    static void Merge(GetWalletResponse answer, PlayerData data, bool updateBoosters)
    {
        foreach (var wallet in answer.UserWallets)
        {
            data.Wallets.RemoveAll(stored => stored.Currency == wallet.Currency);
            data.Wallets.Add(wallet);
        }
        if (!updateBoosters) return;
        foreach (var booster in answer.UserBoosters.Boosters)
        {
            var index = data.Boosters.FindIndex(stored => stored.BoosterType == booster.BoosterType);
            if (index >= 0) data.Boosters[index] = booster;
        }
    }
}
