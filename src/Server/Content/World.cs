/*
 * Loads the game's content from one folder and serves it to the rest of the server. The
 * constructor reads every table at once, CSV through Rows and JSON through Read, so a missing or
 * malformed file stops construction instead of failing later in play. Clubs are read before
 * footballers, who hold references to them. The other members look things up in these tables,
 * shift dates to the economy's year, or draw footballers by odds.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Velmora.Server.Content;

/// <summary>All that the server knows about football and prices, as it is written in its folder.</summary>
public sealed class World
{
    /// <summary>
    /// The web defaults match property names regardless of case and accept numbers written as
    /// strings.
    /// </summary>
    static readonly JsonSerializerOptions Json = new(JsonSerializerDefaults.Web);

    readonly string _folder;
    readonly Dictionary<int, Footballer> _footballers;

    public World(string folder)
    {
        // Comes first, because Rows and Read build their paths from it.
        _folder = folder;
        Countries = Rows("countries.csv").ToDictionary(r => r[0], r => r[1]);
        Clubs = [.. Rows("clubs.csv").Select(r => new Club(Number(r[0]), r[1], r[2], r[3], r[4], r[5], Number(r[6]), r[7], Number(r[8])))];
        // Footballers of one club share its Club object. A repeated club id throws here, an
        // unknown one while the footballers are built.
        var clubs = Clubs.ToDictionary(c => c.Id);
        // Fields 10 to 13 are the four stats, as the range leaves out its end; rarity follows in
        // field 14. Further areas are parted by spaces and may be absent.
        Footballers = [.. Rows("footballers.csv").Select(r => new Footballer(
            Number(r[0]), r[1], r[2], r[3], r[4], DateOnly.Parse(r[5], CultureInfo.InvariantCulture), clubs[Number(r[6])], r[7],
            r[8].Split(' ', StringSplitOptions.RemoveEmptyEntries), Number(r[9]), [.. r[10..14].Select(Number)], r[14], r[15], r[16]))];
        _footballers = Footballers.ToDictionary(f => f.Id);
        Editions = Read<Dictionary<string, Edition>>("editions.json");
        Skills = Read<SkillTable>("skills.json");
        Upgrades = Read<UpgradeTable>("upgrades.json");
        Traits = Read<Trait[]>("traits.json");
        Economy = Read<Economy>("economy.json");
        ClubLevels = [.. Rows("club-levels.csv").Select(r => new ClubLevel(Number(r[0]), Number(r[1]), new(r[2], r[3])))];
        Ladder = Read<Ladder>("leagues.json");
        // The last field needs single spaces between its numbers: an empty piece would fail in
        // Number.
        Opponents = [.. Rows("opponents.csv").Select(r => new Opponent(r[0], Number(r[1]), Number(r[2]), Number(r[3]), Number(r[4]), [.. r[5].Split(' ').Select(Number)]))];
        Shop = Read<PackTable>("packs.json");
        Album = Read<Album>("collection.json");
        Events = Read<EventTable>("events.json");
        Swaps = Read<SwapTable>("swaps.json");
        Boards = Read<BoardRules>("boards.json");
        Friends = Read<FriendRules>("friends.json");
        Tutorial = Read<TutorialRules>("tutorial.json");
        Names = Read<NameTable>("names.json");
        Codes = Read<PromoCode[]>("codes.json");
        Experiments = Read<JsonObject>("experiments.json");
    }

    /// <summary>Names by code.</summary>
    public IReadOnlyDictionary<string, string> Countries { get; }
    public Club[] Clubs { get; }
    public Footballer[] Footballers { get; }
    public IReadOnlyDictionary<string, Edition> Editions { get; }
    public SkillTable Skills { get; }
    public UpgradeTable Upgrades { get; }
    public Trait[] Traits { get; }
    public Economy Economy { get; }
    public ClubLevel[] ClubLevels { get; }
    public Ladder Ladder { get; }
    public Opponent[] Opponents { get; }
    public PackTable Shop { get; }
    public Album Album { get; }
    public EventTable Events { get; }
    public SwapTable Swaps { get; }
    public BoardRules Boards { get; }
    public FriendRules Friends { get; }
    public TutorialRules Tutorial { get; }
    public NameTable Names { get; }
    public PromoCode[] Codes { get; }

    /// <summary>What is switched on, as clients ask for it. A feature stays off here until it is built.</summary>
    public JsonObject Experiments { get; }

    /// <summary>
    /// These switches look into the JSON at each call, so an absent section or key throws when the
    /// property is read, not while the world loads.
    /// </summary>
    public bool HasStamina => (bool)Experiments["staminaInjuryExperiment"]!["staminaEnabled"]!;
    public bool HasInjuries => (bool)Experiments["staminaInjuryExperiment"]!["injuryEnabled"]!;
    public bool HasTactics => (bool)Experiments["leaguesOpponentTacticsExperiment"]!["enabled"]!;
    public bool HasVideos => (bool)Experiments["iaaExperiment"]!["iaaEnabled"]!;
    public bool HasTutorial => (bool)Experiments["ftueExperiment"]!["ftueEnabled"]!;

    public IEnumerable<League> Leagues => Ladder.Regions.SelectMany(r => r.Leagues);

    /// <summary>
    /// Single throws for an unknown id, and for an id that two leagues share.
    /// </summary>
    public League League(int id) => Leagues.Single(league => league.Id == id);

    public bool Knows(int footballer) => _footballers.ContainsKey(footballer);

    /// <summary>
    /// Throws for an unknown id; ask Knows first when the id comes from outside.
    /// </summary>
    public Footballer Footballer(int id) => _footballers[id];

    /// <summary>Birth dates belong to the year of the economy and move on with the years, so that nobody ever grows too old.</summary>
    public DateOnly Birthday(Footballer footballer, DateTimeOffset now) => footballer.Born.AddYears(now.Year - Economy.Year);

    /// <summary>The day of the world's own year that corresponds to a date.</summary>
    public DateOnly Day(DateTimeOffset now) => DateOnly.FromDateTime(now.UtcDateTime).AddYears(Economy.Year - now.Year);

    /// <summary>Draws a band of ratings by its chance, then one of the footballers in it, all alike.</summary>
    public Footballer Draw(Art.Dice dice, Dictionary<string, double> odds, Func<Footballer, bool> fits)
    {
        // The band is drawn before the filter is applied, so a band with few fitting footballers
        // keeps its full chance, shared among those few.
        var band = dice.Pick([.. odds.Keys], key => (float)odds[key]);
        return dice.Pick([.. Footballers.Where(InBand(band)).Where(fits)]);
    }

    /// <param name="band">The least and the best rating, such as "52-58".</param>
    public static Func<Footballer, bool> InBand(string band)
    {
        // "52-58" becomes 52 and 58, and both ratings belong to the band. The text is parsed once,
        // when the test is made, not again for each footballer.
        var limits = band.Split('-').Select(Number).ToArray();
        return footballer => footballer.Overall >= limits[0] && footballer.Overall <= limits[1];
    }

    public T Read<T>(string file)
    {
        using var stream = File.OpenRead(Path.Combine(_folder, file));
        return JsonSerializer.Deserialize<T>(stream, Json)!;
    }

    /// <summary>No field holds a comma or a quote.</summary>
    public IEnumerable<string[]> Rows(string file)
    {
        var lines = File.ReadAllLines(Path.Combine(_folder, file));
        var columns = lines[0].Split(',').Length;
        // The file is read at once, but each row is checked only as the caller enumerates it. The
        // index starts at 0 on the line below the header, so adding 2 gives the line number an
        // editor shows. A blank line counts as one field and is refused in a table of several
        // columns.
        return lines.Skip(1).Select((line, i) => line.Split(',') is var row && row.Length == columns
            ? row : throw new InvalidDataException($"{file}, line {i + 2}: {row.Length} fields instead of {columns}"));
    }

    /// <summary>
    /// The invariant culture keeps parsing independent of the machine's regional settings.
    /// </summary>
    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
