/*
 * Counts a match's score by folding its moments from 0:0; only goals change it, so a home goal, a
 * save and an away goal give 1:1.
 */
namespace Velmora.Server.Matches.Engine;

public readonly record struct Score(int Home, int Away)
{
    public static Score After(IEnumerable<Moment> moments) => moments.Aggregate(new Score(), (score, moment) => score.With(moment));

    public Score With(Moment moment) => moment.Kind != MomentKind.Goal ? this : moment.Home ? new(Home + 1, Away) : new(Home, Away + 1);

    /// <summary>Below 0 when that side is behind.</summary>
    public int Lead(bool home) => home ? Home - Away : Away - Home;
}
