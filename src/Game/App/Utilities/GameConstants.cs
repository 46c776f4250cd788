namespace Velmora.Game;

/// <summary>Fixed numbers and texts that several features share, one group for each area.</summary>
public static class GameConstants
{
    public static class Skills
    {
        /// <summary>The highest card level, and the most skill options that a card keeps.</summary>
        public const int MAX_LEVEL = 5;
        public const int FIRST_LEVEL = 1;
    }
}
