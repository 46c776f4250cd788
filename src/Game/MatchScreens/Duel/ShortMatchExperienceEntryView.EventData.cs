using Velmora.Game.Backend;
using Velmora.Game.Matches;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.MatchScreens;

public partial class ShortMatchExperienceEntryView
{
    /// <summary>A moment of the match with its two cards.</summary>
    public sealed class EventData
    {
        /// <summary>The server's id of the moment.</summary>
        public int Id { get; set; }

        /// <summary>The player's side has acted.</summary>
        public bool IsHome { get; set; }

        /// <summary>The minute.</summary>
        public int Time { get; set; }

        public int HomeIntensity { get; set; }
        public int AwayIntensity { get; set; }
        public MatchEventType Type { get; set; }

        /// <summary>Of the player's side; in a substitution the card that leaves.</summary>
        public CardData? Card1 { get; set; }

        /// <summary>Of the opponent's side; in a substitution the card that comes on.</summary>
        public CardData? Card2 { get; set; }

        public List<MatchWebSocketMessages.TacticalTrait> TacticalTraits { get; set; } = [];

        /// <summary>Only the first line is shown.</summary>
        public List<string> Narrative { get; set; } = [];

        public bool IsDuel => Type is MatchEventType.Goal or MatchEventType.Save or MatchEventType.Miss;

        public bool IsOwnInjury => IsHome && Type == MatchEventType.Injury;

        public bool IsHalfEnd => Type is MatchEventType.FirstHalfEnd or MatchEventType.SecondHalfEnd;
    }
}
