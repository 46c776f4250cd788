namespace Velmora.Game.Backend;

/// <summary>Trades a promotional code for its reward. A refusal says why in <see cref="BackendError.ClientText"/>.</summary>
public sealed class RedeemCodeQuery(string code) : BackendMutation<Bundle>(
    "user.redeemCode",
    $$"""mutation User($input:RedeemCodeInput!) { user { redeemCode(input: $input) { {{RewardSelection.Redeemed}} } } }""",
    new { input = new { redeemableCode = code } })
{
    public override bool IsQuiet => true;
}
