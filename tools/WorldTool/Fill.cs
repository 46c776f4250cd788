/*
 * Brings three CSV tables of the world folder up to date in place: club strengths, footballers'
 * stats and rarity, and the opponents' squads. Run loads the World once, works out the rows and
 * hands them to Write, which keeps each table's header. Clubs and footballers meet their rows by
 * position, so World must list them in file order. All variation comes from Chance, so equal input
 * gives equal files.
 */
using Velmora.Server.Content;

namespace Velmora.WorldTool;

/// <summary>Works out the columns that follow from others, and the opponents' elevens.</summary>
static class Fill
{
    /// <summary>Attack, defense, possession, pressing, as a distance from the overall rating.</summary>
    static readonly Dictionary<string, int[]> Shape = new()
    {
        ["GK"] = [-40, 4, -12, -22],
        ["CB"] = [-30, 5, -9, -2],
        ["LB"] = [-15, 2, -3, 1],
        ["RB"] = [-15, 2, -3, 1],
        ["DM"] = [-15, 3, 0, 4],
        ["CM"] = [-6, -7, 5, 1],
        ["AM"] = [3, -20, 5, -5],
        ["LM"] = [0, -13, 3, 1],
        ["RM"] = [0, -13, 3, 1],
        ["LW"] = [4, -25, 2, -3],
        ["RW"] = [4, -25, 2, -3],
        ["ST"] = [6, -32, -6, -4],
    };

    /// <summary>
    /// Chance stays below 1, so its term shifts each value by -4 to 4: a striker of 70 gets 72 to
    /// 80 in attack and 34 to 42 in defense.
    /// </summary>
    public static int[] Stats(Footballer f) => [.. Shape[f.Area].Select((distance, i) => Math.Clamp(f.Overall + distance + (int)(Chance(f.Id, i) * 9) - 4, 8, 99))];

    public static string Rarity(Footballer f) => f.Overall switch { >= 88 => "LEGENDARY", >= 80 => "RARE", >= 70 => "LIMITED", _ => "COMMON" };

    public static void Run(string folder)
    {
        var world = new World(folder);
        Write(folder, "clubs.csv", world.Rows("clubs.csv").Zip(world.Clubs, (row, club) => string.Join(',', [.. row[..8], $"{Strength(world, club)}"])));
        Write(folder, "footballers.csv", world.Rows("footballers.csv").Zip(world.Footballers, (row, f) =>
            string.Join(',', [.. row[..10], .. Stats(f).Select(s => $"{s}"), Rarity(f), .. row[15..]])));
        Write(folder, "opponents.csv", Opponents(world).Select(o => $"{o.Id},{o.Tier},{o.Club},{o.CardLevel},{o.Overall},{string.Join(' ', o.Eleven)}"));
    }

    static int Strength(World world, Club club) => (int)Math.Round(world.Footballers.Where(f => f.Club == club).Average(f => f.Overall));

    /// <summary>Ten clubs for each tier, the weakest first, around the tier's overall.</summary>
    static IEnumerable<Opponent> Opponents(World world) =>
        from league in world.Leagues
        from tier in league.Tiers
        let clubs = world.Clubs.Where(c => c.League == league.Id).OrderByDescending(c => Strength(world, c)).Take(10).Reverse()
        from o in clubs.Select((club, i) => Squad(world, tier, club, i))
        select o;

    static Opponent Squad(World world, Tier tier, Club club, int place)
    {
        var level = world.Upgrades.Levels[Math.Min(tier.Number, 5) - 1];
        // Integer division spreads the ten places over -3 to +3: place 0 adds 0, place 4 adds 2,
        // place 9 adds 6. The level's bonus is taken off here because the opponent's overall adds
        // it again.
        var target = tier.Overall - 3 + place * 6 / 9 - level.Overall;
        var eleven = new List<Footballer>();
        // Each area in turn takes the cheapest footballer left. Two points off target cost 3, so a
        // man of the club beats an exact match from a league rival, who costs 4.
        foreach (var area in Season.Eleven)
            eleven.Add(world.Footballers.Where(f => !eleven.Contains(f) && (f.Area == area || f.Others.Contains(area) || Lanes.Of(area) == f.Lane))
                .MinBy(f => 1.5 * Math.Abs(f.Overall - target) + (f.Club == club ? 0 : f.Club.League == club.League ? 4 : 8)
                    + (f.Area == area ? 0 : f.Others.Contains(area) ? 1 : 3) + Chance(f.Id, club.Id))!);
        return new Opponent($"{tier.Id}-{place + 1}", tier.Id, club.Id, level.Level, (int)Math.Round(eleven.Average(f => f.Overall)) + level.Overall, [.. eleven.Select(f => f.Id)]);
    }

    static void Write(string folder, string file, IEnumerable<string> rows)
    {
        var path = Path.Combine(folder, file);
        // Header and rows are read to the end before the file is overwritten.
        File.WriteAllText(path, string.Join('\n', [File.ReadLines(path).First(), .. rows]) + "\n");
    }

    /// <summary>0 to 1, the same for the same numbers on every machine.</summary>
    static double Chance(int a, int b)
    {
        // The products are meant to wrap at 64 bits.
        var x = (ulong)a * 0x9E3779B97F4A7C15 + (ulong)b * 0xBF58476D1CE4E5B9;
        x = (x ^ (x >> 30)) * 0xBF58476D1CE4E5B9;
        x = (x ^ (x >> 27)) * 0x94D049BB133111EB;
        return (x >> 11) / (double)(1UL << 53);
    }
}
