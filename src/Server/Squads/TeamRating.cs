using Velmora.Server.Cards;
using Velmora.Server.Content;

namespace Velmora.Server.Squads;

/// <summary>
/// The one measure of an eleven, for the preview, the stored squad and the match.
/// Every card adds its share and an empty place adds nothing, so a short squad is always the weaker one.
/// </summary>
sealed class TeamRating(World world, SquadRules squads, CardRules cards, Stamina stamina, GameServerOptions options)
{
    /// <summary>What is left of all values when no true keeper stands in goal.</summary>
    const double WithoutKeeper = 0.85;

    /// <summary>What a lane's own value loses for each card that it has too few.</summary>
    const int ThinLaneCost = 6;

    /// <summary>How much of a card's stat a lane puts to use. Each row adds up to 4, so that no lane is worth more than another.</summary>
    static readonly Dictionary<string, (double Attack, double Defense, double Possession, double Pressing)> Use = new()
    {
        ["FWD"] = (1.5, 0.6, 0.9, 1.0),
        ["MID"] = (1.1, 0.6, 1.3, 1.0),
        ["DEF"] = (0.8, 1.15, 0.95, 1.1),
        ["GKP"] = (0.0, 2.8, 0.6, 0.6),
    };

    static readonly string[] BackToFront = ["GKP", "DEF", "MID", "FWD"];

    /// <param name="tier">Multiplies the effects of some traits.</param>
    public TeamValues Of(IReadOnlyList<Placed> lineup, Tier? tier = null)
    {
        var shares = lineup.Select(place => (Stats: cards.Stats(place.Card), Use: Use[place.Lane], Fit: Fit(Person(place), place.Area))).ToList();
        var traits = squads.Traits([.. lineup.Select(place => place.Card)]).Select(active => active.Trait).ToList();
        var whole = lineup.Any(place => place.Lane == "GKP" && Person(place).Lane == "GKP") ? 1 : WithoutKeeper;
        var (front, middle, back) = (Gap("FWD", 1), Gap("MID", 3), Gap("DEF", 3));

        int Gap(string lane, int needed) => ThinLaneCost * Math.Max(0, needed - lineup.Count(place => place.Lane == lane));
        int Gain(string value) => traits.Sum(trait => trait.Gives.GetValueOrDefault(value) * (tier?.Boosts?.GetValueOrDefault(trait.Id, 1) ?? 1));
        int Value(double sum, double more) => (int)Math.Round(Math.Max(0, whole * (sum / SquadRules.Size + Gain("overall") + more)));

        return new(
            new(
                Value(shares.Sum(s => s.Stats.Attack * s.Use.Attack * s.Fit) + SharedSkills(lineup, "ATK"), Gain("attack") - front),
                Value(shares.Sum(s => s.Stats.Defense * s.Use.Defense * s.Fit) + SharedSkills(lineup, "DEF"), Gain("defense") - back),
                Value(shares.Sum(s => s.Stats.Possession * s.Use.Possession * s.Fit) + SharedSkills(lineup, "POS"), Gain("possession") - middle),
                Value(shares.Sum(s => s.Stats.Pressing * s.Use.Pressing * s.Fit) + SharedSkills(lineup, "PRE"), Gain("pressing")),
                Value(shares.Sum(s => s.Stats.OverallRating * s.Fit), -(front + middle + back) / 4.0)),
            Fatigue(lineup));
    }

    /// <summary>How much of a card a place gets. The steps follow the colours that clients give to places while a card is dragged.</summary>
    static double Fit(Footballer footballer, string area)
    {
        var lanesAway = Math.Abs(Array.IndexOf(BackToFront, footballer.Lane) - Array.IndexOf(BackToFront, Lanes.Of(area)));
        return area == footballer.Area || (area == "CM" && footballer.Area is "AM" or "DM") ? 1
            : area == "GK" || footballer.Area == "GK" ? 0.5
            : footballer.Others.Contains(area) ? 0.94
            : lanesAway > 1 ? 0.7
            : footballer.Others.Length == 0 ? 0.86
            : 0.8;
    }

    int Fatigue(IReadOnlyList<Placed> lineup)
    {
        var now = options.Clock.GetUtcNow();
        return (int)Math.Round(lineup.Sum(place => stamina.Band(stamina.Of(place.Card, now)).Stats) / (double)SquadRules.Size);
    }

    /// <summary>Skills that help a lane or the whole team count once for each card that they reach.</summary>
    int SharedSkills(IReadOnlyList<Placed> lineup, string stat) => (
        from place in lineup
        from skill in cards.Won(place.Card)
        where skill.Gives == stat && skill.Target != "FOOTBALLER"
        select skill.Value * lineup.Count(other => skill.Reaches(Person(other)))).Sum();

    Footballer Person(Placed place) => world.Footballer(place.Card.Footballer);
}
