namespace Velmora.Game.App;

/// <summary>Fixed numbers and texts that several features share, one group for each area.</summary>
public static class GameConstants
{
    public static class Skills
    {
        /// <summary>The highest card level, and the most skill options that a card keeps.</summary>
        public const int MAX_LEVEL = 5;
        public const int FIRST_LEVEL = 1;
    }

    public static class League
    {
        /// <summary>The server's words for tiers, rewards, tracks and requirements.</summary>
        public const string UNLOCKED = "UNLOCKED", COMPLETED = "COMPLETED", CLAIMED = "CLAIMED", REQUIREMENT_UNMET = "UNMET";

        public const string DEFAULT_REGION = "Region A";
        public const string YOUTH_LEAGUE_COUNTRY_CODE = "U23", VETERANS_LEAGUE_COUNTRY_CODE = "O30", FTUE_LEAGUE_COUNTRY_CODE = "FTUE";
    }

    public static class Ftue
    {
        /// <summary>The tutorial's league, and the id of its first tier.</summary>
        public const int FTUE_LEAGUE_ID = 9, FTUE_LEAGUE_TIER1 = 30;
    }

    public static class TalentScout
    {
        /// <summary>Stands in the id of an event for which the scout changes his look.</summary>
        public const string SPECIAL_EVENT_ID = "stage";
    }

    public static class ToastNotifications
    {
        /// <summary>The most toasts that are on the screen at once.</summary>
        public const int MAX_ACTIVE_NOTIFICATION = 3;

        /// <summary>Seconds from one toast to the next.</summary>
        public const double DELAY_BETWEEN_NOTIFICATION = 1.5;

        /// <summary>Seconds that a toast stays.</summary>
        public const float DEFAULT_EXPIRATION_DELAY = 4;
    }

    /// <summary>The kinds of card widgets.</summary>
    public static class Cards
    {
        /// <summary>For lists, panels and the pitch.</summary>
        public const string LITE_CARD = "Lite";

        /// <summary>For close-ups.</summary>
        public const string BEAUTY_CARD = "Beauty";
    }
}
