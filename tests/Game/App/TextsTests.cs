/*
 * Checks the words of the game and of the server against each other, against the world's data and
 * against the sources that name them. The JSON files are read once into static tables, one per
 * language, with English as the measure for the others. The tests do not stop at the first
 * problem: they and their helpers CheckText, NeedLeagues and Need add lines to _faults, which must
 * be empty at the end. Pages, server texts and sources come from the repository, the rest from the
 * content folder beside the built tests.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Velmora.Tests;

/// <summary>The words of the game in every language: the same terms with the same parameters, short enough for their places, none missing that anybody asks for.</summary>
public partial class TextsTests
{
    /// <summary>The first line that fits a term sets how long its English text may be. Other languages may take a third more.</summary>
    static readonly (string Terms, int Letters)[] Limits =
    [
        (@"(^|/)BTN/|_BTN_|Button$|^(Common|Navigation)/", 18),
        (@"_(Desc|Description|Odds)$", 110),
        (@"(^|/)(Titles?|Name|Packs|Currency_Amounts)/|^(CardData|Leagues)/[^/]+$|Title$", 30),
        ("", 110),
    ];

    /// <summary>
    /// Static fields are set in the order they stand in, so Content must come before Languages, and
    /// Languages before English.
    /// </summary>
    static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");
    static readonly Dictionary<string, Dictionary<string, string>> Languages = ReadAll(Path.Combine(Content, "texts"));
    static readonly Dictionary<string, Dictionary<string, string>> Servers = ReadAll(Path.Combine(Repository(), "content", "texts", "server"));
    static readonly Dictionary<string, string> English = Languages["en"];

    /// <summary>
    /// xUnit makes a new instance for each test, so no test sees the faults of another.
    /// </summary>
    readonly List<string> _faults = [];

    [Fact]
    public void All_languages_say_the_same()
    {
        foreach (var (language, words) in Languages)
        {
            // Finds the terms a language lacks; CheckText finds the opposite, those that English
            // lacks. Case is ignored here as in the tables themselves.
            _faults.AddRange(English.Keys.Except(words.Keys, StringComparer.OrdinalIgnoreCase).Select(term => $"{language}: {term} is missing"));
            foreach (var (term, text) in words) CheckText(language, term, text);
        }

        Assert.Empty(_faults);
    }

    [Fact]
    public void The_server_says_the_same_in_all_languages()
    {
        Assert.Equal(Languages.Keys.Order(), Servers.Keys.Order());
        foreach (var (language, words) in Servers)
        {
            _faults.AddRange(words.Keys.Except(Servers["en"].Keys).Select(term => $"{language}: {term} is unknown in English"));
            // Only the set of marks must agree with English, so a translation may move or repeat
            // them.
            foreach (var (term, original) in Servers["en"])
                if (string.IsNullOrWhiteSpace(words.GetValueOrDefault(term))) _faults.Add($"{language}: {term} is missing");
                else if (!Marks(words[term]).SetEquals(Marks(original))) _faults.Add($"{language}: {term} needs the parameters and tags of \"{original}\"");
        }

        // Pages name their terms in double braces, and each must exist among the server's English
        // texts.
        foreach (var page in Directory.GetFiles(Path.Combine(Repository(), "content", "pages")))
            _faults.AddRange(Regex.Matches(File.ReadAllText(page), @"\{\{(.+?)\}\}").Select(use => use.Groups[1].Value).Except(Servers["en"].Keys).Select(term => $"{term} has no text"));

        Assert.Empty(_faults);

        // A brace or angle bracket that belongs to no whole mark counts as a mark itself, so a
        // damaged one makes the sets differ.
        static HashSet<string> Marks(string text) => [.. Regex.Matches(text, @"\{\w+\}|<[^<>]+>|[{}<>]").Select(mark => mark.Value)];
    }

    [Fact]
    public void The_worlds_data_has_its_words()
    {
        foreach (var skill in Data("skills.json")["skills"]!.AsArray())
        {
            Need($"CardData/{skill!["id"]}");
            // Math.Abs, because the text is searched for the bare number: a value of -5 needs a 5
            // in the description.
            Need($"CardData/{skill["id"]}_Description", Math.Abs((int)skill["value"]!));
        }

        foreach (var trait in Data("traits.json").AsArray())
        {
            Need($"Traits/Titles/{trait!["key"]}");
            Need($"Traits/Conditions/{trait["key"]}", (int)trait["cards"]!);
            // Each number the trait gives must appear in the description, in every language.
            Need($"Traits/Descriptions/{trait["key"]}", [.. trait["gives"]!.AsObject().Select(gift => (int)gift.Value!)]);
        }

        var shop = Data("packs.json");
        // Pairs each list of the shop's data with the group of terms that names its offers.
        foreach (var (list, area) in new[] { ("packs", "MarketMenu/Packs"), ("boosters", "Boosters/Titles"), ("coins", "MarketMenu/Currency_Amounts") })
            foreach (var offer in shop[list]!.AsArray())
                Need($"{area}/{offer!["key"]}");

        foreach (var drill in Data("economy.json")["drills"]!["pool"]!.AsArray())
            Need($"DailyDrillsTasks/{drill!["objective"]}");

        NeedLeagues();

        var album = Data("collection.json");
        Need($"CollectionBoard_Season25/{album["map"]!["id"]}");
        foreach (var set in album["flowers"]!.AsArray().SelectMany(flower => flower!["sets"]!.AsArray()))
        {
            Need($"CollectionBoard_Season25/Set{set!["id"]}");
            Need($"CollectionBoard_Season25/Set{set["id"]}_Description");
        }

        // The first line holds the column heads, and the first column is the code in the term.
        foreach (var country in File.ReadLines(Path.Combine(Content, "world", "countries.csv")).Skip(1))
            Need($"Nationalities/{country.Split(',')[0]}");

        Assert.Empty(_faults);
    }

    [Fact]
    public void Every_term_that_screens_and_code_name_exists()
    {
        // The pattern with "or" is tested as a whole before &&, so the build's obj folders are
        // left out for both kinds of file.
        foreach (var file in Directory.EnumerateFiles(Path.Combine(Repository(), "src", "Game"), "*.*", SearchOption.AllDirectories))
            if (Path.GetExtension(file) is ".cs" or ".axaml" && !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
                foreach (Match use in TermUse().Matches(File.ReadAllText(file)))
                    if (!English.ContainsKey(use.Groups["term"].Value))
                        _faults.Add($"{Path.GetFileName(file)}: {use.Groups["term"]} has no text");

        Assert.Empty(_faults);
    }

    void CheckText(string language, string term, string text)
    {
        if (text.Length == 0 || text != text.Trim()) _faults.Add($"{language}: {term} is empty or has blanks at its ends");

        if (!English.TryGetValue(term, out var original)) _faults.Add($"{language}: {term} is unknown in English");
        else if (!Parameters(text).SetEquals(Parameters(original))) _faults.Add($"{language}: {term} needs the parameters of \"{original}\"");

        if (term.StartsWith("SettingsMenu/Lang_") && text != original) _faults.Add($"{language}: {term} is the language's name for itself");

        // Each parameter counts as four letters. Since whole parameters are gone now, any brace
        // left over is a broken one.
        var plain = Parameter().Replace(text, "0000");
        if (plain.Contains('{') || plain.Contains('}')) _faults.Add($"{language}: {term} has a broken parameter");

        // The order of Limits decides: a button's title gets 18, not 30. The last pattern is empty
        // and fits every term, so First always finds one.
        var limit = Limits.First(limit => Regex.IsMatch(term, limit.Terms)).Letters;
        // Whole-number division cuts down: 18 becomes 24, and 110 becomes 146.
        if (language != "en") limit = limit * 4 / 3;
        if (plain.Length > limit) _faults.Add($"{language}: {term} has {plain.Length} letters, {limit} fit");
    }

    void NeedLeagues()
    {
        var ladder = Data("leagues.json");
        foreach (var region in ladder["regions"]!.AsArray())
        {
            // Names of regions may hold blanks, terms have underscores in their place.
            Need($"Leagues/{region!["name"]}".Replace(' ', '_'));
            foreach (var league in region["leagues"]!.AsArray())
            {
                Need($"Leagues/{league!["key"]}");
                Need($"Leagues/Titles/{league["name"]}");
                // Lines of a story are numbered from 1, so three lines need the endings _1 to _3.
                for (var line = 1; line <= league["story"]!.AsArray().Count; line++) Need($"Leagues/Stories/{league["name"]}_{line}");
            }
        }

        foreach (var tactic in ladder["tactics"]!["opponent"]!.AsArray().Concat(ladder["tactics"]!["player"]!.AsArray()))
            Need($"LeagueTactics/{tactic!["name"]}");
    }

    /// <summary>The term exists, and every language says the data's numbers in it.</summary>
    void Need(string term, params int[] numbers)
    {
        if (!English.ContainsKey(term)) _faults.Add($"{term} is missing");

        // A number counts only when no digit touches it: 5 is not found in 15. A language without
        // the term is passed over here, since All_languages_say_the_same reports it.
        foreach (var (language, words) in Languages)
            if (words.TryGetValue(term, out var text) && numbers.Any(number => !Regex.IsMatch(text, $@"(?<!\d){number}(?!\d)")))
                _faults.Add($"{language}: {term} must say {string.Join(" and ", numbers)}");
    }

    /// <summary>
    /// The file's name without its extension is the language, as in "de.json".
    /// </summary>
    static Dictionary<string, Dictionary<string, string>> ReadAll(string folder) =>
        Directory.GetFiles(folder, "*.json").ToDictionary(file => Path.GetFileNameWithoutExtension(file), Read);

    /// <summary>As they are said of more than one. A term that stands twice in a file is a failure.</summary>
    static Dictionary<string, string> Read(string file)
    {
        var words = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        using var document = JsonDocument.Parse(File.ReadAllText(file));
        // A counted word is replaced by its second form, so "{0:pt|pts}" is measured as "pts". The
        // number in it is gone then, and only a plain {0} elsewhere in the text counts as a
        // parameter.
        foreach (var entry in document.RootElement.EnumerateObject()) words.Add(entry.Name, CountedWord().Replace(entry.Value.GetString()!, "${many}"));
        return words;
    }

    static JsonNode Data(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(Content, "world", file)))!;

    /// <summary>
    /// Climbs from the folder of the built tests to the one that holds the solution. The tests must
    /// run from inside the repository, or the climb ends in an exception above the root.
    /// </summary>
    static string Repository()
    {
        var folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "Velmora.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    static HashSet<string> Parameters(string text) => [.. Parameter().Matches(text).Select(match => match.Value)];

    /// <summary>
    /// Takes exactly two forms. With three, the braces stay, and CheckText reports a broken
    /// parameter.
    /// </summary>
    [GeneratedRegex(@"\{(\d|\[[A-Z_]+\]):[^{}|]+\|(?<many>[^{}|]+)\}")]
    private static partial Regex CountedWord();

    /// <summary>
    /// A parameter is one digit, as {0}, or a name in capitals, as {[PARAM_VALUE]}.
    /// </summary>
    [GeneratedRegex(@"\{(\d|\[[A-Z_]+\])\}")]
    private static partial Regex Parameter();

    /// <summary>
    /// Finds literal terms only. The quote must be followed by a comma or a closing bracket, so a
    /// term put together with + or an interpolated string is not seen. Both alternatives fill the
    /// same group "term".
    /// </summary>
    [GeneratedRegex("""\{game:Term (?<term>[^}]+)\}|(?:Terms\.(?:Get|Live)|\.SetTerm)\("(?<term>[^"]+)"[,)]""")]
    private static partial Regex TermUse();
}
