namespace Velmora.Game.Backend;

/// <summary>What it costs to refill one footballer.</summary>
public sealed class GetFootballerStaminaPriceQuery(string footballerId) : BackendQuery<List<StaminaRefillPrice>>(
    "footballers.getFootballer.staminaRefillPrices",
    "query Cards ($input: String!) { footballers { getFootballer(footballerId : $input) { staminaRefillPrices { price currency } } } }",
    new { input = footballerId });
