using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Newtonsoft.Json;
using Velmora.Game.Backend;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>How each kind of moment is presented. In its file, colours are the names of the theme's tokens.</summary>
public sealed class ShortMatchExperienceConfig
{
    /// <summary>Its place in the content catalogue.</summary>
    public const string Key = nameof(ShortMatchExperienceConfig);

    [JsonProperty("positiveColor")] readonly string _positiveColor = "Good";
    [JsonProperty("negativeColor")] readonly string _negativeColor = "Bad";
    [JsonProperty("neutralColor")] readonly string _neutralColor = "Chalk";
    [JsonProperty("configPerMatchEventType")] readonly List<MatchEventTypeConfig> _configPerMatchEventType = [];

    /// <summary>The one in use; a match loads it before its first screen.</summary>
    public static ShortMatchExperienceConfig? Instance { get; set; }

    [JsonIgnore] public IBrush PositiveColor => Token(_positiveColor);
    [JsonIgnore] public IBrush NegativeColor => Token(_negativeColor);
    [JsonIgnore] public IBrush NeutralColor => Token(_neutralColor);

    public MatchEventTypeConfig? FindConfigForMatchEventType(MatchEventType type) => _configPerMatchEventType.Find(config => config.MatchEventType == type);

    static IBrush Token(string name) => (IBrush)Application.Current!.FindResource(name)!;

    public sealed class MatchEventTypeConfig
    {
        [JsonProperty("textColor")] readonly string _textColor = "Chalk";
        [JsonProperty("backgroundColor")] readonly string _backgroundColor = "Raised";

        public MatchEventType MatchEventType { get; init; }

        /// <summary>Of the moment's banner.</summary>
        [JsonIgnore] public IBrush TextColor => Token(_textColor);

        [JsonIgnore] public IBrush BackgroundColor => Token(_backgroundColor);

        /// <summary>The term of the moment's name.</summary>
        public string EventLocalizedString { get; init; } = "";

        /// <summary>The term that stands with the chance.</summary>
        public string ActionLocalizedString { get; init; } = "";

        /// <summary>The stat of the card that acts, whichever side it is on.</summary>
        public EFootballerStatType StatHomeTeam { get; init; }

        /// <summary>The stat of the card that opposes it.</summary>
        public EFootballerStatType StatAwayTeam { get; init; }
    }
}
