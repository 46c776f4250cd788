/*
 * Tests the life of views in VelmoraViewService: showing, hiding, destroying, preloading and
 * unloading, also when such calls overlap. The constructor builds a small view table, an asset
 * provider that lacks one view, and a root inside a shown window. Calls return tasks that need
 * frames to finish, so tests pass them to End, which turns clock, frames and dispatcher until they
 * are done. TestView and QuestionView record what the service did to them.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Threading;

namespace Velmora.Tests;

public class ViewServiceTests
{
    /// <summary>
    /// The keys are borrowed from the game and get their part from the table below: Chain shows
    /// other views, Broken throws when it is made, and Missing has no asset.
    /// </summary>
    const EViewKey Home = EViewKey.MainMenu, Shop = EViewKey.Shop, Question = EViewKey.SellConfirmation, Bar = EViewKey.TabBar,
        Chain = EViewKey.Welcome, Broken = EViewKey.LevelUp, Missing = EViewKey.GiftList;

    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly VelmoraViewRoot _root = new();
    readonly Assets _assets;
    readonly VelmoraViewService _views;

    public ViewServiceTests()
    {
        _frames = new Frames(_clock);
        var catalogue = new ContentCatalogue();
        // Chain's callbacks read _views only when they run, so the table can be built before the
        // service that needs it.
        var table = new ViewTable(catalogue,
        [
            new(Home, EViewLayer.Background, Template.Of<TestView>()),
            new(Shop, EViewLayer.Background, Template.Of<TestView>()),
            new(Chain, EViewLayer.Background, new("Chain", () => new TestView
            {
                WhenOpened = () => _views!.ShowViewAsync(Question, "Ready?"),
                WhenClosed = () => _views!.ShowViewAsync(Home),
            })),
            new(Question, EViewLayer.Popup, Template.Of<QuestionView>()),
            new(Bar, EViewLayer.TabBar, Template.Of<TestView>()),
            new(Broken, EViewLayer.Overlay, new("Broken", () => throw new FormatException("bad layout"))),
            new(Missing, EViewLayer.Overlay, Template.Of<TestView>()),
        ]);
        var services = new ContainerBuilder();
        services.RegisterInstance(_frames);
        // The table and the provider must share one catalogue, because the provider loads by
        // reference from what the catalogue holds.
        _assets = new Assets(catalogue);
        _views = new VelmoraViewService(table, _root, _assets, new Maker(services.Build()));
        new Window { Content = _root }.Show();
    }

    [AvaloniaFact]
    public async Task A_hidden_view_is_kept_and_opened_again()
    {
        var home = await End(_views.ShowViewAsync(Home));
        Assert.Equal(EViewState.Opened, home!.ViewState);

        await End(_views.HideViewAsync(Home));
        Assert.Equal((EViewState.Closed, false), (home.ViewState, home.IsVisible));

        // Hiding keeps the instance, so showing it again gives back the same object rather than a
        // new one.
        Assert.Same(home, await End(_views.ShowViewAsync(Home)));
        Assert.Equal((EViewState.Opened, true), (home.ViewState, home.IsVisible));
    }

    [AvaloniaFact]
    public async Task A_view_closed_twice_closes_once()
    {
        var home = (TestView)(await End(_views.ShowViewAsync(Home)))!;

        // Three requests overlap: by key, by instance, and a mere hide. The closing code runs once
        // for all of them, and the view is gone afterwards, so the hide does not save it from
        // being destroyed.
        await End(Task.WhenAll(_views.DestroyViewAsync(Home), _views.DestroyViewAsync(home), _views.HideViewAsync(Home)));

        Assert.Equal(1, home.Closings);
        Assert.False(_views.TryGetView(Home, out _));
    }

    [AvaloniaFact]
    public async Task A_view_closed_while_it_opens_stays_closed_and_opens_again()
    {
        var opening = _views.ShowViewAsync(Question, "Sell?");
        var hiding = _views.HideViewAsync(Question);
        // The hide cannot be done yet, since the view is still opening; both tasks need frames to
        // end.
        Assert.False(hiding.IsCompleted);

        await End(Task.WhenAll(opening, hiding));
        var question = _views.GetView<QuestionView>(Question);
        Assert.Equal((EViewState.Closed, false), (question.ViewState, question.IsVisible));

        await End(_views.ShowViewAsync(Question, "Sell?"));
        // One more frame runs before the class is read, after the opening task has already ended.
        Turn(1);
        Assert.Equal((EViewState.Opened, true), (question.ViewState, question.Classes.Contains("open")));
    }

    [AvaloniaFact]
    public async Task Every_wait_ends_when_a_view_is_destroyed_in_mid_transition()
    {
        var opening = _views.ShowViewAsync(Question, "Sell?");
        var question = _views.GetView<QuestionView>(Question);
        var closing = _views.DestroyViewAsync(Question);
        // The token is taken before the view is destroyed, so the test can see that this very
        // token gets cancelled.
        var whileOpen = question.CloseCancellationToken;

        // The view is destroyed directly, not through the service, while its opening and closing
        // are both pending. Neither task may be left waiting, and the next show has to make a new
        // instance.
        question.Destroy();

        await End(Task.WhenAll(opening, closing));
        Assert.True(whileOpen.IsCancellationRequested);
        Assert.NotSame(question, await End(_views.ShowViewAsync(Question, "Sell?")));
    }

    [AvaloniaFact]
    public async Task Of_two_views_shown_at_once_on_one_layer_the_later_stays()
    {
        // None of the calls waits for the one before. Home and Shop share the Background layer, so
        // the later one replaces the other, and asking twice for Shop still leaves a single view.
        await End(Task.WhenAll(_views.ShowViewAsync(Home), _views.ShowViewAsync(Shop), _views.ShowViewAsync(Shop)));

        Assert.Equal([Shop], _root.Views.Select(view => view.Key));
        Assert.Equal(EViewState.Opened, _views.GetView<TestView>(Shop).ViewState);
    }

    [AvaloniaFact]
    public async Task Opening_and_closing_views_may_show_others_and_wait_for_them()
    {
        // Chain's opening waits for Question to be shown. If the service let no other view in
        // until Chain was open, both would wait forever and End would fail.
        await End(_views.ShowViewAsync(Chain));
        Assert.Equal("Ready?", _views.GetView<QuestionView>(Question).Content);

        await End(_views.DestroyViewAsync(Chain));
        // Home was shown by Chain's WhenClosed, and Question, on another layer, outlives the view
        // that opened it.
        Assert.Equal([Question, Home], _root.Views.Select(view => view.Key));
    }

    [AvaloniaFact]
    public async Task An_open_view_takes_new_arguments()
    {
        var first = await End(_views.ShowViewAsync(Question, "Sell?"));
        // The view is not closed in between; the new text arrives because OnInitializeAsync runs
        // again on the same instance.
        var second = await End(_views.ShowViewAsync(Question, "Sell both?"));

        Assert.Same(first, second);
        Assert.Equal("Sell both?", first!.Content);
    }

    [AvaloniaFact]
    public async Task A_view_that_cannot_be_made_shows_nothing_and_says_why()
    {
        List<string> log = [];
        void Hear(string text, string trace, LogLevel level) => log.Add(text);
        // The event belongs to the EngineLog type, not to an instance, so the handler is taken off
        // again below to stop it from hearing later tests.
        EngineLog.Received += Hear;

        // Three failures end differently: a missing asset gives null and a log line, an exception
        // while making the view reaches the caller, and a key that is not in the table throws
        // InvalidOperationException.
        Assert.Null(await End(_views.ShowViewAsync(Missing)));
        await Assert.ThrowsAsync<FormatException>(() => _views.ShowViewAsync(Broken));
        await Assert.ThrowsAsync<InvalidOperationException>(() => _views.ShowViewAsync(EViewKey.CardGeneration));

        EngineLog.Received -= Hear;
        Assert.Contains(log, line => line.Contains("Failed to load view with key GiftList"));
        Assert.Empty(_root.Views);
    }

    [AvaloniaFact]
    public async Task An_unloaded_view_is_gone_and_its_template_released_once()
    {
        // Preloading and showing both need the template, and the view is unloaded twice, yet one
        // release is expected in total.
        await End(_views.PreloadViewAsync(Shop));
        await End(_views.ShowViewAsync(Shop));

        await End(_views.UnloadViewAsync(Shop));
        await End(_views.UnloadViewAsync(Shop));

        Assert.False(_views.TryGetView(Shop, out _));
        Assert.Equal(["Views/Shop"], _assets.Released);
    }

    [AvaloniaFact]
    public async Task Side_views_go_and_bars_and_state_screens_stay()
    {
        // The views are shown out of layer order, so sorting by ZIndex also checks that Home lies
        // beneath the bar. Question, on the Popup layer, is the one that goes.
        await End(Task.WhenAll(_views.ShowViewAsync(Bar), _views.ShowViewAsync(Question, "Sell?"), _views.ShowViewAsync(Home)));

        await End(_views.DestroySideViewsAsync());

        Assert.Equal([Home, Bar], _root.Views.OrderBy(view => view.ZIndex).Select(view => view.Key));
    }

    async Task<T> End<T>(Task<T> task)
    {
        // The cast picks the overload for a plain Task; without it this method would call itself
        // endlessly.
        await End((Task)task);
        return await task;
    }

    async Task End(Task task)
    {
        // At most 100 frames, about 1.7 s of game time, are run, so a task that hangs fails the
        // assertion instead of blocking the test run.
        for (var frame = 0; frame < 100 && !task.IsCompleted; frame++) Turn(1.0 / 60);
        Assert.True(task.IsCompleted);
        // Awaiting the finished task throws its exception, if it has one, into the test.
        await task;
    }

    /// <summary>
    /// The order matters: frames read the time just set, and the jobs then run the code that those
    /// frames released.
    /// </summary>
    void Turn(double seconds)
    {
        _clock.Turn(TimeSpan.FromSeconds(seconds));
        _frames.Step();
        Dispatcher.UIThread.RunJobs();
    }

    class TestView : VelmoraBaseView
    {
        public Func<Task> WhenOpened { get; init; } = () => Task.CompletedTask;
        public Func<Task> WhenClosed { get; init; } = () => Task.CompletedTask;
        public int Closings { get; private set; }

        protected override async Task OnOpenAsync(CancellationToken token)
        {
            await base.OnOpenAsync(token);
            // Awaited as part of the opening, so the show task cannot end before the callback has.
            await WhenOpened();
        }

        protected override async Task OnCloseAsync(bool isInstant, CancellationToken token)
        {
            // Counted before the first await, so a closing that was started counts even if it
            // never ends.
            Closings++;
            await base.OnCloseAsync(isInstant, token);
            await WhenClosed();
        }
    }

    class QuestionView : VelmoraBaseView<string>
    {
        /// <summary>
        /// The text becomes the content, which lets tests read which arguments arrived last.
        /// </summary>
        protected override Task OnInitializeAsync(string args, CancellationToken token)
        {
            Content = args;
            return Task.CompletedTask;
        }
    }

    /// <summary>Has every asset but one.</summary>
    sealed class Assets(ContentCatalogue catalogue) : IAssetProvider
    {
        /// <summary>
        /// Keeps one entry per call to Release, so a double release would show up as a repeated
        /// name.
        /// </summary>
        public List<string> Released { get; } = [];

        /// <summary>
        /// Only a reference whose text contains the Missing key gives null; others load from the
        /// catalogue.
        /// </summary>
        public async Task<T?> GetAsync<T>(AssetReference reference) where T : class =>
            reference.ToString().Contains(Missing.ToString()) ? null : await catalogue.LoadAsync<T>(reference.ToString());

        public void Release(AssetReference reference) => Released.Add(reference.ToString());
    }

    /// <summary>
    /// Makes a view from its template and injects it from the container, which holds nothing but
    /// the Frames registered above.
    /// </summary>
    sealed class Maker(IContainer services) : ISceneObjectInstantiator
    {
        public Control Instantiate(Template template) => services.InjectTree(template.Create());
    }
}
