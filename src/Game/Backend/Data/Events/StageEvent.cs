using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A season's great tournament, with a currency and packs of its own.</summary>
public sealed class StageEvent
{
    public DateTime StartDate { get; set; }
    public DateTime EndDate { get; set; }
    public string EventId { get; set; } = "";

    [JsonProperty("eventName")]
    public EStageEventType EvenType { get; set; }

    public bool EventEnded(DateTime now) => now > EndDate;
}

[JsonConverter(typeof(OpenEnumConverter))]
public enum EStageEventType
{
    None = 0,
    cwc_2025 = 1,
}
