/*
 * Holds, for each kind of versus event, the views, colours, pictures and names that dress it. An
 * event's name is first matched to a type by TryGetEventTypeForEventName, and the type then leads
 * to its edition through GetConfigForEventType. The edition answers by side, so its callers
 * needn't choose between the left and right properties themselves.
 */
using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;

namespace Velmora.Game.Events;

/// <summary>The editions of the versus event that this game can show.</summary>
public sealed class VersusEventConfig
{
    public required ConfigPerEventType Default { get; init; }
    public ConfigPerEventType[] ConfigsPerEventType { get; init; } = [];

    /// <summary>
    /// A type without an entry gets Default, so callers needn't check for null. Of two entries with
    /// the same type the first wins.
    /// </summary>
    public ConfigPerEventType GetConfigForEventType(VersusEventType type) => Array.Find(ConfigsPerEventType, entry => entry.EventType == type) ?? Default;

    /// <summary>The first edition whose word stands anywhere in the name.</summary>
    public bool TryGetEventTypeForEventName(string eventName, out VersusEventType type)
    {
        // The order of the entries matters when one word contains another: with "cup" before
        // "cupfinal", the name "CupFinal 3" gets the edition of "cup". Upper and lower case don't
        // count.
        var edition = Array.Find(ConfigsPerEventType, entry => eventName.Contains(entry.EventNameIdentifier, StringComparison.OrdinalIgnoreCase));
        // Unlike the lookup by type, this one doesn't fall back on Default: a name that fits no
        // entry gives None and false.
        type = edition?.EventType ?? VersusEventType.None;
        return edition != null;
    }

    public sealed class ConfigPerEventType
    {
        public VersusEventType EventType { get; init; }
        public string EventNameIdentifier { get; init; } = "";

        /// <summary>A term.</summary>
        public string Title { get; init; } = "";

        public EViewKey View { get; init; }
        public EViewKey PrizeExplainerView { get; init; }
        public EOnBoarding OnBoarding { get; init; }

        /// <summary>The key of its panel for the main menu in the content catalogue.</summary>
        public string? MainMenuButtonAssetRef { get; init; }

        public string AnalyticsSourceName { get; init; } = "";
        public string? RewardTrackName { get; init; }

        [JsonConverter(typeof(ColorJsonConverter))] public Color DefaultColor { get; init; }
        [JsonConverter(typeof(ColorJsonConverter))] public Color LeftSidePickedColor { get; init; }
        [JsonConverter(typeof(ColorJsonConverter))] public Color RightSidePickedColor { get; init; }
        public bool IsOverrideClaimButtonColor { get; init; } = true;

        public bool OverrideRewardTrackTextColor { get; init; }
        [JsonConverter(typeof(ColorJsonConverter))] public Color LeftSideRewardTrackTextColor { get; init; }
        [JsonConverter(typeof(ColorJsonConverter))] public Color RightSideRewardTrackTextColor { get; init; }

        public Sprite? LeftSideFaceIconTexture { get; init; }
        public Sprite? RightSideFaceIconTexture { get; init; }
        public Sprite? LeftSideTextTexture { get; init; }
        public Sprite? RightSideTextTexture { get; init; }

        /// <summary>Terms, or the names themselves. They count only as a pair.</summary>
        public string? LeftLeaderNameOverride { get; init; }
        public string? RightLeaderNameOverride { get; init; }

        public string LeftTokenRewardName { get; init; } = "";
        public string RightTokenRewardName { get; init; } = "";

        /// <summary>
        /// A missing or empty name switches the track off; there is no separate flag for it.
        /// </summary>
        public bool IsRewardTrackEnabled => !string.IsNullOrEmpty(RewardTrackName);

        /// <summary>
        /// Whoever has no side yet gets the neutral colour.
        /// </summary>
        public Color ColorOf(TeamSide side) => side switch { TeamSide.Left => LeftSidePickedColor, TeamSide.Right => RightSidePickedColor, _ => DefaultColor };

        /// <summary>For a text on the side's colour; none where the edition leaves it as it is.</summary>
        public Color? TextColorOf(TeamSide side) =>
            !OverrideRewardTrackTextColor || side == TeamSide.None ? null : side == TeamSide.Left ? LeftSideRewardTrackTextColor : RightSideRewardTrackTextColor;

        /// <summary>
        /// Null where the edition has no sprite for the side, and callers have to bear that.
        /// </summary>
        public IImage? FaceOf(TeamSide side) => (side == TeamSide.Left ? LeftSideFaceIconTexture : RightSideFaceIconTexture)?.Image;

        public IImage? LetteringOf(TeamSide side) => (side == TeamSide.Left ? LeftSideTextTexture : RightSideTextTexture)?.Image;

        public string LeaderOf(TeamSide side, VersusEventData versus)
        {
            // If either override is missing, both sides take their names from the event, so one
            // leader is never renamed alone. The teams are read by place, 0 for left and 1 for
            // right, and the list must have them in that order.
            if (LeftLeaderNameOverride is not { Length: > 0 } left || RightLeaderNameOverride is not { Length: > 0 } right)
                return versus.VersusEventTeams[side == TeamSide.Left ? 0 : 1].LeaderName;
            var name = side == TeamSide.Left ? left : right;
            // Both overrides must be known terms before either is translated. If only the left one
            // is, both are shown as they are written.
            return Terms.Has(left) && Terms.Has(right) ? Terms.Get(name) : name;
        }
    }
}
