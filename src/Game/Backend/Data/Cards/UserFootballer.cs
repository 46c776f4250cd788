using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A card that the player owns, with the condition of its footballer.</summary>
public sealed class UserFootballer
{
    [JsonProperty("id")]
    public string FootballerId { get; set; } = "";

    /// <summary>From 0 to 100.</summary>
    public float Stamina { get; set; }

    public string StaminaUiColor { get; set; } = "";
    public List<StaminaRefillPrice> StaminaRefillPrices { get; set; } = [];
    public Statuses? Statuses { get; set; }
    public CardData CardData { get; set; } = new();

    [JsonIgnore]
    public string FullName => $"{CardData.Player.FirstName} {CardData.Player.LastName}";

    [JsonIgnore]
    public float StaminaPercentage => Stamina / 100;

    /// <summary>The server's colour decides, not the number.</summary>
    [JsonIgnore]
    public bool IsLowStaminaThreshold => StaminaThresholds.FromColor(StaminaUiColor) == StaminaThreshold.Low;

    /// <summary>Becomes what a newer copy tells, so that everybody who holds this one sees it.</summary>
    public void Renew(UserFootballer newer) =>
        (Stamina, StaminaUiColor, StaminaRefillPrices, Statuses, CardData) = (newer.Stamina, newer.StaminaUiColor, newer.StaminaRefillPrices, newer.Statuses, newer.CardData);

    public bool HasInjury(DateTime now) => CurrentInjury(now) != null;

    public TimeSpan TimeUntilInjuryExpires(DateTime now) => CurrentInjury(now) is { } injury ? injury.Expiration - now : TimeSpan.Zero;

    /// <summary>1 at the moment of the injury, falling to 0 at its end; 0 without one.</summary>
    public float InjuryTimeLeftPercentage(DateTime now) =>
        CurrentInjury(now) is { } injury ? (float)((injury.Expiration - now) / (injury.Expiration - injury.EventTime)) : 0;

    public override string ToString() => $"ID: {FootballerId}, Name: {FullName}, Rating: {CardData.OverallRating}";

    Injury? CurrentInjury(DateTime now) => Statuses?.Injury is { } injury && injury.EventTime < now && now < injury.Expiration ? injury : null;
}
