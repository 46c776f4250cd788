namespace Velmora.Game.Backend;

/// <summary>Trades a promotional code for its reward. A refusal says why in its text.</summary>
public sealed class RedeemCodeQuery(string code) : BackendQuery<RedeemedReward>(
    "user.redeemCode",
    "mutation User($input:RedeemCodeInput!) { user { redeemCode(input: $input) { rewardKind redeemedRewardValue { ... on RewardAmount { value } } } } }",
    new { input = new { redeemableCode = code } })
{
    public override bool IsQuiet => true;
}

public sealed record RedeemedReward(string RewardKind, RedeemedAmount RedeemedRewardValue);

public sealed record RedeemedAmount(int Value);
