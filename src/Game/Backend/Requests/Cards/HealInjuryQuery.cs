namespace Velmora.Game.Backend;

/// <summary>Heals a footballer for money or a booster. Done only when the answer says so.</summary>
public sealed class HealInjuryQuery(string currencyType, string footballerId) : BackendMutation<HealInjury>(
    "footballers.healInjury",
    "mutation Footballers($input:HealInjuryInput!) { footballers { healInjury(input:$input) { isSuccess price { price currency } } } }",
    new { input = new { currencyType, footballerId } });
