namespace Velmora.Game.Backend;

/// <summary>Refills footballers of a squad, or the whole squad when none is named. Done only when the answer says so.</summary>
public sealed class RefillStaminaQuery(string squadId, string currencyType, IEnumerable<string> footballerIds) : BackendMutation<RefillStamina>(
    "squads.refillStamina",
    "mutation Squads($input:RefillStaminaInput!) { squads { refillStamina(input:$input) { isSuccess price { price currency } } } }",
    new { input = new { squadId, currencyType, footballerIds } });
