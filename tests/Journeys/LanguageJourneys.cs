/*
 * Leads a player through the game once per language and takes pictures on the way. Tour goes from
 * the sign-in over the main screens to a match and the league, while Welcome follows the tutorial
 * with a Pupil. Both first skip languages without texts or a usable font, and both check that the
 * game really runs in the language asked for. Look takes the pictures for Tour, and the Pupil
 * takes its own.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>The first minute, the main screens and a match in each language. Every picture is read for cut texts and missing letters.</summary>
public class LanguageJourneys
{
    /// <summary>Seconds of the game's clock, which runs far ahead while a large font is read.</summary>
    const double SlowestStart = 3600;

    public static readonly EGameState[] Screens =
    [
        EGameState.Shop, EGameState.Collection, EGameState.SquadCollection, EGameState.ClubProgression, EGameState.DailyDrills, EGameState.TalentScout,
        EGameState.Explore, EGameState.FriendsReferralReward, EGameState.Settings,
    ];

    /// <summary>The one language to look at, for whoever writes it.</summary>
    public static string? Chosen => Environment.GetEnvironmentVariable("VELMORA_LANGUAGE");

    /// <summary>
    /// A chosen language gives a single row, whether or not it is among the enabled ones. Otherwise
    /// each enabled language gets a row.
    /// </summary>
    public static TheoryData<string> Codes => Chosen is { } one ? [one] : [.. Language.Enabled.Select(language => language.Code)];

    [AvaloniaTheory]
    [MemberData(nameof(Codes))]
    public async Task Tour(string code)
    {
        NeedFont(code);
        await using var player = Journey.Start(language: code, prepare: server => server.Switches.Drills = true);

        await player.Until(() => player.CanPress("Languages"), "come to the sign-in", SlowestStart);
        await player.Press("Languages");
        await Look(player, "languages");
        await player.Press("Close");
        await Look(player, "sign-in");
        await player.SignIn();
        await player.SeeHome();
        await Look(player, "home");
        Assert.Equal(code, Terms.Language);

        await WalkScreens(player);
        await PlayMatch(player, code);
        await PlayLeague(player);
    }

    /// <summary>With VELMORA_WHOLE_TUTORIAL it goes on to the tutorial's end.</summary>
    [AvaloniaTheory]
    [MemberData(nameof(Codes))]
    public async Task Welcome(string code)
    {
        NeedFont(code);
        await using var player = Pupil.Start(nameof(Welcome), wins: true, language: code);
        await player.Until(() => player.Sees(Terms.Get("Popups/Consent_Title")), "be asked about the records", SlowestStart);
        var pupil = new Pupil(pause: 0.5) { TakesPictures = true };
        // Follows the lessons until the third story of the first match has been met.
        await pupil.Follow(player, () => pupil.Lessons.Contains(Terms.Get("FTUE/Stories/FirstMatch3")));

        Assert.Equal(code, Terms.Language);
        List<string> road = [nameof(SignupView), Terms.Get("FTUE/Home_Welcome"), Terms.Get("FTUE/Squad_Intro"), Terms.Get("FTUE/Season_Play")];
        // Lessons outside the road are ignored. Those on it must have come in this order and once
        // each, for a repeated one would make the lists differ.
        Assert.Equal(road, pupil.Lessons.Where(road.Contains));
        if (Environment.GetEnvironmentVariable("VELMORA_WHOLE_TUTORIAL") != null) await pupil.Follow(player, () => Pupil.IsDone(player));
    }

    static async Task WalkScreens(Journey player)
    {
        player.Get<PreferenceStore>().Set($"{EOnBoarding.TalentScout}", 0);
        // The supporters change in the stored club, so the game has to load the player again
        // before the screens are opened.
        await player.Change(club => club.Supporters = 130);
        await player.While(player.Get<PlayerManager>().Initialize(force: true));
        foreach (var screen in Screens)
        {
            await player.While(player.Go(screen));
            await Look(player, $"{screen}");
        }
        // the way to the divisions leads over the squad
        foreach (var name in new[] { "squad", "divisions" })
        {
            // The same request is made twice: the first arrives at the squad and the second goes
            // on to the divisions.
            await player.While(player.Go(EGameState.Division));
            await Look(player, name);
        }
        await player.While(player.Go(EGameState.Squad));
        await player.Show(EViewKey.CardInspector, new CardInspectorViewInfo(player.Get<PlayerManager>().UserFootballers[0]));
        await Look(player, "card");
        // Removed by hand, so that the card's page does not lie over the match that follows.
        await player.While(player.Get<IViewService>().DestroyViewAsync(EViewKey.CardInspector));
    }

    static async Task PlayMatch(Journey player, string code)
    {
        player.Arrange([new(MomentKind.Goal)], [new(MomentKind.Save, Home: false)]);
        await player.StartMatch();
        await Look(player, "before-match");
        await player.HurryTo(EGameState.FirstHalf);
        var said = player.StoredMatch.Commentary[0][0];
        // Looks for the longest word only, as the whole line need not stand in one piece on the
        // screen. "He shoots from far" gives "shoots", and a line without spaces is sought whole.
        await player.Until(() => player.Sees(said.Split(' ').MaxBy(word => word.Length)!), "read the commentary", seconds: 60);
        await Look(player, "duel");
        var lines = player.Server!.Get<Server.Content.Texts>();
        // Each template is cut at its placeholders, and all the fixed pieces must occur in the
        // line. "{a} runs at {b}" leaves " runs at " and two empty pieces, which match anything,
        // so names do not matter but the language does.
        Assert.Contains(lines.Commentary["attack"], line => System.Text.RegularExpressions.Regex.Split(lines.Say(code, line.Term), @"\{\w+\}").All(said.Contains));
        await player.HurryTo(EGameState.HalfTime);
        await Look(player, "half-time");
        await player.HurryTo(EGameState.PostMatch);
        await player.Pass(2);
        await Look(player, "result");
        await player.HurryTo(EGameState.Squad);
    }

    static async Task PlayLeague(Journey player)
    {
        // Both the league and the season are entered from the main menu, so each part goes back
        // there first.
        await player.While(player.Go(EGameState.MainMenu));
        await player.EnterLeague();
        await player.Find<LeagueSquadBuildingView>(screen => screen.IsOpen);
        await Look(player, "league");
        await player.While(player.Go(EGameState.MainMenu));
        await player.PlaySeason();
        await player.Pass(3);
        await Look(player, "season");
    }

    public static void NeedFont(string code)
    {
        NeedTexts(code);
        // Skips only if the language is listed as needing a font of its own and the machine has
        // none. A language that is not listed goes on.
        Assert.SkipWhen(Art.Fonts.Scripts.ContainsKey(code) && Art.Fonts.FindOnMachine(code) == null, "This machine has no font for the language.");
    }

    public static void NeedTexts(string code) => Assert.SkipUnless(LocalizationUtils.IsValidLanguageCode(code), "The language has no texts.");

    static async Task Look(Journey player, string name)
    {
        // Half a second lets the screen settle before the picture is taken.
        await player.Pass(0.5);
        player.Picture(name);
    }
}
