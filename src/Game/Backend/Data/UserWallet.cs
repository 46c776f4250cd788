namespace Velmora.Game.Backend;

/// <summary>The balance of one currency.</summary>
public sealed class UserWallet
{
    public float TotalBalance { get; set; }

    /// <summary>What can be spent now.</summary>
    public float AvailableBalance { get; set; }

    public float FundsOnHold { get; set; }
    public float FundsOnHoldDeposit { get; set; }
    public string Currency { get; set; } = "";
}

public sealed class UserBoosters(List<Booster>? boosters)
{
    public List<Booster> Boosters { get; } = boosters ?? [];
}

/// <summary>How many refills or treatments of one kind the player has.</summary>
public sealed class Booster
{
    public int Quantity { get; set; }
    public string BoosterType { get; set; } = "";
    public int RewardCap { get; set; }
}
