/*
 * Sends one user card id and quietly reads back a fast-track currency beside amounts of coins,
 * gems and xp.
 */
namespace Velmora.Game.Backend;

/// <summary>What the next level costs when experience is missing.</summary>
public sealed class GetFastUpgradePriceQuery(string userCardId) : BackendQuery<FastUpgradePrice>(
    "cards.fastUpgradePrice",
    "query fastupgradeprice ($input: UserCardInput!) { cards { fastUpgradePrice(input : $input) { fastTrackCurrency coins gems xp } } }",
    new { input = new { userCardId } })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// The parameter names must match the selected fields, apart from case, to be filled.
/// </summary>
public sealed record FastUpgradePrice(string FastTrackCurrency, int Coins, int Gems, int Xp);
