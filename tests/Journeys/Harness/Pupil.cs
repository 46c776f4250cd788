using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>
/// A newcomer who knows nothing of the script. He presses what the hand points at, and Enter for the main button where there is no hand.
/// </summary>
/// <param name="pause">Seconds that he takes before each press.</param>
sealed class Pupil(double pause = 0.25)
{
    const int MostIdlePresses = 400;

    public static readonly SerializableGuid LastLesson = new(1520), Farewell = new(1540);

    readonly HashSet<string> _known = [];
    int _idlePresses;

    public int Presses { get; private set; }

    /// <summary>What he has been told and shown, each thing once.</summary>
    public List<string> Lessons { get; } = [];

    /// <summary>The guide's latest new line.</summary>
    public string Chapter { get; private set; } = "";

    /// <summary>He watches the matches at their own pace.</summary>
    public bool IsPatient { get; init; }

    public bool TakesPictures { get; init; }

    /// <summary>The game as it comes to a new player, with all that greets him.</summary>
    public static Journey Start(string name, bool? wins, string? folder = null, string language = "en", bool motion = false, int seed = 0) =>
        Journey.Start(folder, name, language, motion, seed, consent: null, script: Journey.Script, prepare: server =>
        {
            server.GreetEverybody();
            if (wins is { } isHome) (server.Switches.Match.FirstHalf, server.Switches.Match.SecondHalf) = ([new(MomentKind.Goal, isHome)], []);
        });

    /// <summary>As if he had been through the tutorial: what the guide has to say later comes to him, too.</summary>
    public static void MarkAsLed(Journey player)
    {
        foreach (var step in new[] { Farewell, LastLesson }) player.Get<FtueMarkers>().Store(step);
    }

    /// <summary>He has heard the farewell, and is free to go where he likes.</summary>
    public static bool IsDone(Journey player) =>
        player.CanPress("More") && player.Get<FtueMarkers>().IsStored(Farewell) && !player.Get<DynamicFtueService>().IsActive
        && player.Seen<HomeScreen>().All(home => home is { IsOpen: true, ReadyToPlay: true });

    public async Task Follow(Journey player, Func<bool> until)
    {
        while (!until()) await Act(player, until);
    }

    /// <summary>True when he has pressed on from something new.</summary>
    /// <param name="until">He presses nothing more when this has come about while he paused.</param>
    public async Task<bool> Act(Journey player, Func<bool>? until = null)
    {
        await player.Pass(pause);
        if (player.HasFaults) player.Fail("A fault.");
        var lesson = Look(player);
        var isNew = lesson != null && _known.Add(lesson);
        _idlePresses = isNew ? 0 : _idlePresses + 1;
        if (_idlePresses > MostIdlePresses) player.Fail($"Nothing new comes after: {string.Join(" > ", Lessons.TakeLast(6))}.");
        if (isNew) Lessons.Add(lesson!);
        if (isNew && Speech(player) != null) Chapter = lesson!;
        if (isNew && TakesPictures) player.Picture();
        if (until?.Invoke() == true || IsDone(player) || IsPatient && HasNothingToDo(player)) return false;
        Presses++;
        if ((Answer(player) ?? player.PointedAt) is { } target) player.Click(player.Middle(target));
        else if (_idlePresses % 8 == 7 && MainButton(player) is { } main) player.Click(main.Place);
        else player.Key(Key.Enter);
        return isNew;
    }

    /// <summary>Where Enter does nothing: the button that stands out. When that doesn't help either, the others in turn.</summary>
    Target? MainButton(Journey player) => Target.All(player).FindAll(one => one.Control is Button) is [_, ..] buttons && _idlePresses > 100
        ? buttons[_idlePresses / 8 % buttons.Count]
        : Target.All(player).Find(one => one.Control.Classes.Contains("primary"));

    /// <summary>A question of the program itself may have no main button: he takes its first answer.</summary>
    static Button? Answer(Journey player) =>
        player.Seen<Button>().FirstOrDefault(button => button.DataContext is DialogButton && player.IsOnTop(button));

    static bool HasNothingToDo(Journey player) => player.PointedAt == null && !player.CanPress(Terms.Get("Common/GotIt"))
        && Target.All(player) is var targets && (targets.TrueForAll(target => target.Control.Name == "Blocker") || targets.Exists(target => target.Control is ShortMatchExperienceSkipAreaButton));

    static string? Speech(Journey player) =>
        player.Overlay is { ShowingBrisaDialog: true } overlay ? KoreanWords.Plain(RightToLeft.Plain(overlay.GetVisualDescendants().OfType<TextTypewriterController>().Single().Text)) : null;

    /// <summary>The guide's words, or else the screen on top.</summary>
    static string? Look(Journey player)
    {
        if (player.Overlay is { AwaitedTargets: [var target, ..] } overlay) return overlay.HasTarget ? Speech(player) ?? $"{target}" : null;
        if (Speech(player) is { } speech) return speech;
        var screens = player.Seen<VelmoraBaseView>().Where(view => view is { IsOpen: true } and not (ViewFtue or PopupView or TopBarView or TabBarView));
        if (screens.Where(view => view.ZIndex < (player.Overlay?.ZIndex ?? int.MaxValue)).MaxBy(view => view.ZIndex) is not { } top) return null;
        if (top is not QuickMatchView) return top is OnBoardingView ? Journey.TextsIn(top).MaxBy(text => text.Length) : top.GetType().Name;
        var league = player.Stored.Leagues[0];
        return $"Tier {league.Tier}, match {league.Season.Played}{(player.Seen<EndOfSeasonPanelBase>().Any() ? ", summary" : "")}";
    }
}
