namespace Velmora.Game.Backend;

/// <summary>What a bundle was won for.</summary>
public enum RewardPurpose
{
    Other,
    Match,

    /// <summary>A step of a season's track.</summary>
    Season,

    /// <summary>A step of the prestige track of the league in which the tutorial plays.</summary>
    FirstLeague,

    /// <summary>A step of any other track that is still shown.</summary>
    Track,

    /// <summary>A step that no track shows any more, or boosters that had no room.</summary>
    LooseStep,

    /// <summary>A pack that is paid and still closed.</summary>
    Purchase,
    Swap,
    Tier,
    ClubLevel,
    VersusEvent,
    PartnerEvent,
    Album,
    Scout,
    ScoutGift,
    Welcome,
}
