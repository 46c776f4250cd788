using Dice = Velmora.Art.Dice;

namespace Velmora.Server.Matches.Engine;

/// <summary>Decides one half. It knows nothing but what it is given: the same sides, past and dice give the same half.</summary>
sealed class MatchEngine
{
    public const int HalfMinutes = 45;

    const int FewestDuels = 2, MostDuels = 4, MostMoments = 7;
    const float YellowsPerHalf = 0.22f, RedsPerHalf = 0.015f;

    /// <summary>With 20 points more, a side gets 85 % of the chances.</summary>
    const double Steepness = 0.0867;

    /// <summary>In points of strength, for each card that is sent off or limps on.</summary>
    const int RedCardCost = 8, InjuryCost = 3;

    readonly Team _home, _away;
    readonly Dice _dice;
    readonly List<Moment> _moments;
    readonly int _half, _before;

    MatchEngine(int half, Team home, Team away, IReadOnlyList<Moment> past, Dice dice) =>
        (_half, _home, _away, _dice, _moments, _before) = (half, home, away, dice, [.. past], past.Count);

    /// <param name="half">1 or 2.</param>
    /// <param name="past">The first half, when the second is played.</param>
    /// <param name="injuryChance">For one side in a whole match.</param>
    public static List<Moment> Play(int half, Team home, Team away, IReadOnlyList<Moment> past, Dice dice, float injuryChance)
    {
        var engine = new MatchEngine(half, home, away, past, dice);
        return engine.Run(engine.Plan(injuryChance));
    }

    /// <summary>A half in which just these things happen, in this order.</summary>
    public static List<Moment> Stage(int half, Team home, Team away, IReadOnlyList<Moment> past, Dice dice, IEnumerable<Cue> cues) =>
        new MatchEngine(half, home, away, past, dice).Run([.. cues]);

    public static double ShareOfChances(double lead) => 1 / (1 + Math.Exp(-Steepness * lead));

    /// <summary>Null stands for a duel: whose it is depends on what has happened until then.</summary>
    List<Cue?> Plan(float injuryChance)
    {
        var plan = Enumerable.Repeat<Cue?>(null, FewestDuels + _dice.Below(MostDuels - FewestDuels + 1)).ToList();
        foreach (var (kind, chance) in new[] { (MomentKind.Injury, injuryChance / 2), (MomentKind.RedCard, RedsPerHalf), (MomentKind.YellowCard, YellowsPerHalf) })
            foreach (var home in new[] { true, false })
                if (_dice.Chance(chance) && plan.Count < MostMoments)
                    plan.Insert(_dice.Below(plan.Count + 1), new(kind, home));
        return plan;
    }

    List<Moment> Run(List<Cue?> plan)
    {
        foreach (var (cue, minute) in plan.Zip(Minutes(plan.Count)))
            _moments.Add(cue switch
            {
                null => Duel(minute, _dice.Next() < ShareOfChances(Strength(true) - Strength(false))),
                { Kind: MomentKind.Goal or MomentKind.Save or MomentKind.Miss } => Duel(minute, cue.Home) with { Kind = cue.Kind },
                _ => Tackle(minute, cue),
            });
        return _moments[_before..];
    }

    IEnumerable<int> Minutes(int count) =>
        Enumerable.Range((_half - 1) * HalfMinutes + 2, HalfMinutes - 1).OrderBy(_ => _dice.Next()).Take(count).Order();

    Moment Duel(int minute, bool home)
    {
        var outfield = Outfield(home);
        var shooter = _dice.Pick(outfield, card => card.Lane switch { "FWD" => 16, "MID" => 3, _ => 0.3f });
        var assist = _dice.Pick(outfield, card => card == shooter ? 0 : card.Lane == "DEF" ? 1 : 3);
        var keeper = Side(!home).Eleven.First(card => card.Lane == "GKP");

        // Clients settle a card's bonus at its first intense duel and keep it for the match, whoever comes on later.
        var settled = _moments.Where((m, i) => m.Shot is not null && m.Intensity(Score.After(_moments.Take(i))) >= Moment.BonusIntensity).ToList();
        var attack = settled.Find(m => m.Card == shooter.Id)?.Shot!.Attack ?? shooter.Attack.Total;
        var defense = settled.Find(m => m.Other == keeper.Id)?.Shot!.Defense ?? keeper.Defense.Total;
        var shot = new Shot(attack, defense, assist.Id, attack != shooter.Attack.Plain || defense != keeper.Defense.Plain);

        var kind = _dice.Below(100) < shot.Chance ? MomentKind.Goal : _dice.Chance(0.6f) ? MomentKind.Save : MomentKind.Miss;
        return new(minute, kind, home, shooter.Id, keeper.Id, shot);
    }

    /// <summary>Keepers are spared, since every duel needs one, and nobody gets a second yellow card.</summary>
    Moment Tackle(int minute, Cue cue)
    {
        var card = _dice.Pick(Outfield(cue.Home), card =>
            cue.Kind == MomentKind.Injury ? 1 : Had(card, MomentKind.YellowCard) ? 0 : card.Lane == "FWD" ? 1 : 3);
        return new(minute, cue.Kind, cue.Home, card.Id, _dice.Pick(Outfield(!cue.Home)).Id);
    }

    double Strength(bool home) => Side(home).Strength
        - RedCardCost * _moments.Count(m => m.Home == home && m.Kind == MomentKind.RedCard)
        - InjuryCost * Side(home).Eleven.Count(card => Had(card, MomentKind.Injury));

    List<Actor> Outfield(bool home) =>
        [.. Side(home).Eleven.Where(card => card.Lane != "GKP" && !Had(card, MomentKind.RedCard) && !Had(card, MomentKind.Injury))];

    bool Had(Actor card, MomentKind kind) => _moments.Exists(m => m.Kind == kind && m.Card == card.Id);

    Team Side(bool home) => home ? _home : _away;
}
