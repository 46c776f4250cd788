using Velmora.Game.Matches;

namespace Velmora.Game.MatchScreens;

/// <summary>How each result of a match is staged.</summary>
public sealed class PostMatchConfig
{
    public Dictionary<EMatchResult, PostMatchAnim> PostMatchAnims { get; set; } = [];

    /// <summary>Makes a <see cref="PostMatchTimeline"/> that has the result as its class.</summary>
    public Template GetTemplate(EMatchResult result) =>
        new($"PostMatch{result}", () => new PostMatchTimeline { Anim = PostMatchAnims[result], Classes = { result.ToString() } });
}

public sealed class PostMatchAnim
{
    public string TitleTerm { get; set; } = "";
    public string ScoreSound { get; set; } = "";
    public string[] TitleSounds { get; set; } = [];

    /// <summary>With confetti and fireworks.</summary>
    public bool IsCelebrated { get; set; }
}
