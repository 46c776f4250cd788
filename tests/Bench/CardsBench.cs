/*
 * Measures what it costs to make card components and to refill them while a wall of them scrolls
 * through a real window. Measure starts a server and a client, OwnManyCards gives the guest his
 * cards and loads them, and Scroll moves the wall while a timer fills each row that comes due. A
 * small pool of components is used in turn, so a card that has left at the top returns at the
 * bottom.
 */
using System.Diagnostics;
using System.Globalization;
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Avalonia.Threading;
using Velmora.Server;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>A thousand cards pass by in a window, four beside each other, each card filled anew when it comes in again.</summary>
static class CardsBench
{
    /// <summary>
    /// Eight rows of 500 are enough: the stage of 2560 touches at most seven at once, which leaves
    /// one to fill ahead.
    /// </summary>
    const int Cards = 1000, Columns = 4, Rows = 8;
    const double Width = 340, RowHeight = 500, Speed = 2500;
    static readonly TimeSpan Length = TimeSpan.FromSeconds(10);

    public static async Task Measure()
    {
        var data = Directory.CreateTempSubdirectory("velmora-bench-").FullName;
        await using (var server = await GameServer.StartAsync(new GameServerOptions(Path.Combine(data, "server"))))
        {
            server.Switches.Tutorial = false;
            using var machine = new Machine(server, data);
            var footballers = await OwnManyCards(server, machine);
            var wall = new Canvas { RenderTransform = new TranslateTransform() };
            var create = machine.Get<ISceneObjectInstantiator>();

            var start = Stopwatch.GetTimestamp();
            var cards = Enumerable.Range(0, Columns * Rows).Select(_ => create.Instantiate<Card2DComponent>()).ToList();
            Print($"a card is made in {Stopwatch.GetElapsedTime(start).TotalMilliseconds / cards.Count:0.0} ms");
            foreach (var card in cards) card.Width = Width;
            wall.Children.AddRange(cards);
            var window = new Window { Width = 540, Height = 960, Content = new Viewbox { Child = new Panel { Width = 1440, Height = 2560, ClipToBounds = true, Children = { wall } } } };
            window.Show();
            await Scroll(window, wall, cards, footballers);
            window.Close();
        }
        Directory.Delete(data, recursive: true);
    }

    static async Task<IReadOnlyList<UserFootballer>> OwnManyCards(GameServer server, Machine machine)
    {
        await machine.Login.GuestButtonAction();
        await server.Players.Change(machine.Player!.CoreId, player =>
        {
            // The footballers repeat after 800, levels run from 1 to 5 and stamina from 0 to 99,
            // so that neighbouring cards differ.
            for (var i = 0; i < Cards; i++)
                player.Cards.Add(new OwnedCard { Id = $"many-{i}", Footballer = 10001 + i % 800, Level = 1 + i % 5, Stamina = i % 100 });
        });
        var store = machine.Get<PlayerManager>();
        // The cards were added on the server after the sign-in, so the client has to load them
        // anew.
        await store.Initialize(force: true);
        // Awaited before the scrolling starts, so that fetching these pictures isn't measured with
        // it.
        await machine.Get<HeadshotLoader>().RetrieveBytes(store.UserFootballers);
        return store.UserFootballers;
    }

    static async Task Scroll(Window window, Canvas wall, List<Card2DComponent> cards, IReadOnlyList<UserFootballer> footballers)
    {
        List<double> frames = [];
        var filled = 0;
        var thread = Process.GetCurrentProcess().Threads[0]; // the first one, on which the interface runs
        // The thread's processor time also covers work outside the timer's callback, which the
        // stopwatch in there can't see.
        var before = thread.TotalProcessorTime;
        var begin = Stopwatch.GetTimestamp();
        var timer = new DispatcherTimer(TimeSpan.FromSeconds(1.0 / 60), DispatcherPriority.Render, (_, _) =>
        {
            var start = Stopwatch.GetTimestamp();
            // The place follows the clock and not the number of ticks, so a late frame moves
            // further and may have more cards to fill.
            var offset = Stopwatch.GetElapsedTime(begin).TotalSeconds * Speed;
            ((TranslateTransform)wall.RenderTransform!).Y = -offset;
            // At offset 0 this fills all 32 components. At 500 the first row has just left the
            // top, and cards 32 to 35 take over its components.
            for (; filled < ((int)(offset / RowHeight) + Rows) * Columns; filled++)
            {
                var card = cards[filled % cards.Count];
                card.SetData(footballers[filled % footballers.Count]);
                // Card 6 goes to column 2, at 720, and to row 1, at 500. The whole-number division
                // has to come before the multiplication.
                Canvas.SetLeft(card, filled % Columns * (Width + 20));
                Canvas.SetTop(card, filled / Columns * RowHeight);
            }
            // Forces the layout now, so that its cost falls within this frame's time.
            window.UpdateLayout();
            frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        });
        await Task.Delay(Length);
        timer.Stop();
        var work = (thread.TotalProcessorTime - before).TotalMilliseconds / frames.Count;
        frames.Sort();
        Print($"{filled} filled in {Length.TotalSeconds:0} s, {frames.Count / Length.TotalSeconds:0} frames a second; the interface works {work:0.0} ms for a frame, filling and layout take at most {frames[^1]:0.0} ms (99 %: {frames[frames.Count * 99 / 100]:0.0}); {Environment.WorkingSet / 1024 / 1024} MB with the server");
    }

    static void Print(FormattableString text) => Console.WriteLine("cards: " + text.ToString(CultureInfo.InvariantCulture));
}
