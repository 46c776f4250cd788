/*
 * Tries the buttons of one screen and checks what the player sees while an answer of the server is
 * outstanding. Search queues ways, which are lists of buttons to press in turn from the ground
 * screen. PressAsUsual walks a way with answers coming in, queues what it newly opened and gives
 * the requests that followed. PressWhileHanging walks it again for each of these with the answer
 * held back, and notes faults. Every walk relies on Return having restored the ground screen
 * before it.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;
using Avalonia.Controls;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>
/// Presses all that a screen offers, and all that this opens: first as usual, then once for each request that was sent, with that one's answer held
/// back. Within a second the player must see that something happens, and he must get away, unless something is paid, claimed, loaded or played.
/// </summary>
sealed partial class HangingAnswers(Journey player, string screen)
{
    const int MostPressesBeyond = 8;

    static readonly TimeSpan Limit = TimeSpan.FromMinutes(6);

    /// <summary>
    /// The last kind of a way is the press under test; those before it only lead there.
    /// </summary>
    readonly Queue<string[]> _ways = new();
    /// <summary>
    /// Kinds already queued from beyond the ground screen, so that two buttons opening the same
    /// view don't have its buttons tried twice.
    /// </summary>
    readonly HashSet<string> _found = [];
    string _ground = "";
    List<string> _offered = [];

    /// <summary>Each is a place to look at.</summary>
    public List<string> Faults { get; } = [];

    public int Tried { get; private set; }

    /// <summary>
    /// More than zero after Search means that the time ran out.
    /// </summary>
    public int Left => _ways.Count;

    public async Task Search()
    {
        await player.Open(screen);
        (_ground, _offered) = (Look().Views, [.. Kinds().Where(kind => screen == "Home" || !IsBar(kind))]);
        foreach (var kind in _offered) _ways.Enqueue([kind]);
        // The time is checked before a way is taken, so one that comes too late stays counted in
        // Left. A way that has begun is finished even beyond the limit.
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < Limit && _ways.TryDequeue(out var way); Tried++)
        {
            var (requests, canLeave) = await PressAsUsual(way);
            foreach (var request in requests)
                if (!await PressWhileHanging(way, request, canLeave))
                    break;
        }
    }

    /// <summary>Gives the requests that followed, and whether there is a way back when all are answered.</summary>
    async Task<(List<string> Requests, bool CanLeave)> PressAsUsual(string[] way)
    {
        // Reach has already returned to the ground screen when it fails. For a way of one button
        // there is nothing to reach, and it succeeds at once.
        if (!await Reach(way[..^1])) return ([], false);
        var (sent, before, here) = (player.Line.Sent.Count(), Look(), Kinds());
        if (!Press(way[^1]))
        {
            await Return();
            return ([], false);
        }
        await player.Pass(2.5);
        var after = Look();
        // Only ways of one press are extended, so none grows longer than two. Take stops asking
        // after its eighth kind, so the rest aren't marked as found and may still be queued by
        // another press.
        if (way.Length == 1 && !IsBar(way[0]) && !IsWayBack(way[0]))
            foreach (var next in Kinds().Where(kind => !here.Contains(kind) && !IsBar(kind) && _found.Add(kind)).Take(MostPressesBeyond)) _ways.Enqueue([.. way, next]);
        // A press that shows nothing even with its answers in gives no requests to hold, as a
        // missing sign would then say nothing about the waiting.
        List<string> requests = !after.Tells(before) ? [] : [.. player.Line.Sent.Skip(sent).Select(DocumentOf).Where(one => one != "" && !one.Contains("analytics")).Distinct()];
        // Found out while answers come in, so that a screen without any way back isn't blamed on
        // the held one.
        var canLeave = requests.Count > 0 && await CanLeave();
        await Return();
        return (requests, canLeave);
    }

    /// <summary>False when the press can't be made again.</summary>
    async Task<bool> PressWhileHanging(string[] way, string request, bool canUsuallyLeave)
    {
        if (!await Reach(way[..^1])) return false;
        var (sent, before) = (player.Line.Count(request), Look());
        // Held only after Reach, so that the steps leading here still get their answers.
        var held = player.Line.Hold(request);
        try
        {
            if (!Press(way[^1])) return false;
            await player.Pass(1);
            // what was claimed a moment ago asks for nothing more
            if (player.Line.Count(request) == sent) return true;
            if (!Look().Tells(before)) Note("no sign");
            // The way back is tried last, because trying it changes the screen that the check for
            // a sign looks at.
            await player.Pass(2);
            if (canUsuallyLeave && !MayHold(request) && !await CanLeave()) Note("no way back");
            return true;
        }
        finally
        {
            // Let go before Return, which would otherwise press its way back while the game still
            // waits.
            held.Dispose();
            await Return();
        }

        // The picture is taken while the answer is still held, so it shows the fault itself.
        void Note(string fault) =>
            Faults.Add($"{string.Join(" > ", way.Select(kind => kind.Split('.')[^1]))}, while {NameOf(request)} hangs: {fault} ({Path.GetFileName(player.Picture(fault.Replace(' ', '-')))})");
    }

    /// <summary>A purchase ends when its order has been read.</summary>
    bool MayHold(string request) =>
        request.StartsWith("mutation", StringComparison.Ordinal) || request.Contains("getOrderData") || player.Seen<LoadingView>().Any(player.IsOnTop) || player.Seen<QuickMatchView>().Any();

    async Task<bool> Reach(string[] steps)
    {
        foreach (var step in steps)
        {
            if (!Press(step))
            {
                await Return();
                return false;
            }
            await player.Pass(1.5);
        }
        return true;
    }

    async Task Return()
    {
        player.Line.Mend();
        await player.Pass(0.7);
        // Up to three presses close what is open. If the ground screen still isn't there, it is
        // opened anew from home.
        for (var i = 0; i < 3 && !IsBack(); i++)
        {
            player.Key(player.Seen<RewardsPopupView>().Any() ? Key.Enter : Key.Escape);
            await player.Pass(0.7);
        }
        if (IsBack()) return;
        await player.ReachHome();
        await player.Open(screen);
    }

    /// <summary>
    /// The views must be the same, but some buttons may have gone: of 10 offered at first, 7 are
    /// enough and 6 are not.
    /// </summary>
    bool IsBack() => Look().Views == _ground && Kinds() is var here && _offered.Count(here.Contains) >= 0.7 * _offered.Count;

    /// <summary>By Escape, by the button for it, or by a tab.</summary>
    async Task<bool> CanLeave()
    {
        var here = Look();
        player.Key(Key.Escape);
        await player.Pass(1);
        if (HasLeft()) return true;
        // A tab for another place than the present one, since only that can lead away.
        var aim = player.State == EGameState.MainMenu ? EGameState.Collection : EGameState.MainMenu;
        foreach (var way in Target.All(player).Where(one => IsWayBack(one.Kind) || Equals(one.Control.Tag, aim)).ToList())
        {
            player.Click(way.Place);
            await player.Pass(1);
            if (HasLeft()) return true;
        }
        return false;

        // at home cards take turns
        bool HasLeft() => Look() is var now && (now.Views != here.Views || now.Texts != here.Texts && !player.Seen<HomeView>().Any());
    }

    /// <summary>
    /// Looks the button up anew by its kind at each press; nothing is clicked when the screen no
    /// longer offers it.
    /// </summary>
    bool Press(string kind)
    {
        if (Target.All(player).Find(one => one.Kind == kind) is not { } target) return false;
        player.Click(target.Place);
        return true;
    }

    /// <summary>
    /// Buttons of the same kind count as one, and Press takes the first of them.
    /// </summary>
    List<string> Kinds() => [.. Target.All(player).Where(one => one.Control is Button and not ToggleSwitch).Select(one => one.Kind).Distinct()];

    /// <summary>
    /// Numbers become "#", so a countdown going from 12:05 to 12:04 stays "#:#" and isn't taken for
    /// an effect of the press. Toasts don't count as views.
    /// </summary>
    Sight Look() => new(
        string.Join(',', player.Seen<VelmoraBaseView>().Where(view => view.IsOpen && view is not (ToastNotificationView or DailyDrillsToastNotificationView)).Select(view => view.GetType().Name)),
        string.Join('|', player.Read().Select(text => Digits().Replace(text, "#"))),
        player.Seen<Control>().Count(one => one is LoadingView || one.Classes.Contains("skeleton") || one.Classes.Contains("busy") || one.Name == "Loading"));

    static bool IsBar(string kind) => kind.StartsWith("TopBarView") || kind.StartsWith("TabBarView");

    static bool IsWayBack(string kind) => kind.EndsWith(".Close") || kind.EndsWith(".Back");

    /// <summary>
    /// Cuts the document out of the request's JSON text without unescaping it, and relies on the
    /// variables following the query. Anything without a query gives an empty text, which
    /// PressAsUsual sorts out.
    /// </summary>
    static string DocumentOf(string sent)
    {
        const string start = "\"query\":\"";
        var at = sent.IndexOf(start, StringComparison.Ordinal);
        return at < 0 ? "" : sent[(at + start.Length)..sent.IndexOf("\",\"variables\"", StringComparison.Ordinal)];
    }

    static string NameOf(string document) => string.Join('.', Field().Matches(document).Take(2).Select(field => field.Groups[1].Value));

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    /// <summary>
    /// Line breaks are still written as a backslash and an n here, so they are skipped as such:
    /// "{\n user {\n name" gives "user.name" in NameOf.
    /// </summary>
    [GeneratedRegex(@"[{}]\s*(?:\\n|\s)*(\w+)")]
    private static partial Regex Field();

    /// <param name="Signs">How many places show that something is on its way.</param>
    sealed record Sight(string Views, string Texts, int Signs)
    {
        /// <summary>
        /// Leaves the signs out, because Tells counts only an increase: a loading sign that was
        /// there before the press proves nothing.
        /// </summary>
        public bool IsOther(Sight before) => Views != before.Views || Texts != before.Texts;

        /// <summary>The player sees that something happens.</summary>
        public bool Tells(Sight before) => IsOther(before) || Signs > before.Signs;
    }
}
