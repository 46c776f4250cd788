namespace Velmora.Server.Rewards;

/// <summary>What a bundle was won for. Clients find a bundle by its kind and its source, which is told here.</summary>
static class BundleKind
{
    /// <summary>The id of the division's tier.</summary>
    public const string Tier = "TIER_PROGRESSION";

    /// <summary>The id of the club level.</summary>
    public const string ClubLevel = "CLUB_PROGRESSION";

    /// <summary>The id of the event.</summary>
    public const string VersusEvent = "DUELO_XEVENT", RotatingEvent = "ROTATING_EVENT_REWARD";

    /// <summary>The id of the tile: a set's, or a flower's.</summary>
    public const string Album = "COLLECTION_REWARD";

    /// <summary>The id of the player's attempt.</summary>
    public const string Swap = "SWAP_REWARD";

    /// <summary>The id of the match.</summary>
    public const string Match = "MATCH_REWARDS";

    /// <summary>The id of the track's reward.</summary>
    public const string TrackTask = "REWARD_TRACK_TASK";

    /// <summary>The source of a <see cref="TrackTask"/> that no track shows. Clients claim it when the player comes home.</summary>
    public static string Loose(string source) => $"loose/{source}";

    /// <summary>The source of all boosters for which the player had no room when he claimed them.</summary>
    public static string NoRoom => Loose("no-room");

    /// <summary>The id of the scout's recommendation, of the gift that was sent, or of a step of his track.</summary>
    public const string Scout = "TALENT_SCOUT";

    /// <summary>The id of the gift.</summary>
    public const string GiftClaimed = "TALENT_SCOUT_GIFT_CLAIMED";

    /// <summary>No source.</summary>
    public const string Welcome = "FTUE_COMPLETION";

    /// <summary>The key of a pack that is paid and still closed.</summary>
    public const string Shop = "SHOP_REWARDS";

    /// <summary>The day of the streak.</summary>
    public const string Streak = "LOGIN_STREAK";

    /// <summary>The video's placement.</summary>
    public const string Video = "REWARDED_VIDEO";
    /// <summary>The id of the player's league. Such a bundle never waits.</summary>
    public const string FreeKick = "SHOOTING_DRILL";

    /// <summary>The code. Such a bundle never waits.</summary>
    public const string PromoCode = "PROMO_CODE";
}
