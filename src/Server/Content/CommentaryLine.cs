namespace Velmora.Server.Content;

/// <summary>One way to tell of a moment in a match.</summary>
/// <param name="Kind">The kind of moment; "attack" leads up to every shot.</param>
/// <param name="When">All of these must hold; a line without them fits always.</param>
public sealed record CommentaryLine(string Term, string Kind, Occasion[] When)
{
    /// <param name="term">Area, kind, number and occasions: "Commentary/goal/21/late/behind".</param>
    public static CommentaryLine Of(string term)
    {
        var parts = term.Split('/');
        return new(term, parts[1], [.. parts[3..].Select(occasion => Enum.Parse<Occasion>(occasion, ignoreCase: true))]);
    }
}

/// <summary>How things stand before a moment, seen from the card that acts.</summary>
public enum Occasion { Early, Break, Late, FarBehind, Behind, Level, Ahead, FarAhead, ScoredOnce, ScoredTwice }
