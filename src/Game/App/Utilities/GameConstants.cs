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
