/*
 * Checks the order, number and lifetime of toasts from the queue in ToastNotificationService to
 * the controls in ToastNotificationView. The service is ticked by Frames, and the view gets its
 * toast controls through this class, which acts as the instantiator. Turn must run before Seen,
 * since toasts appear and leave only as frames and UI jobs run.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public sealed class ToastTests : ISceneObjectInstantiator, IDisposable
{
    readonly HandClock _clock = new();
    readonly IContainer _scope;
    readonly Frames _frames;
    readonly ToastNotificationService _toasts;
    readonly ToastNotificationView _view;

    public ToastTests()
    {
        _frames = new Frames(_clock);
        _toasts = new ToastNotificationService(_frames);
        _frames.OnTick(_toasts.Tick);
        var services = new ContainerBuilder();
        services.RegisterInstance(_frames);
        services.RegisterInstance(_toasts);
        services.RegisterInstance(new SoundPlayer(() => SoundTables.Read(Path.Combine(DataFolder.Content, "sounds")), Path.GetTempPath(), SoundDriver.None));
        // Registering this before _scope is assigned works because Instantiate reads _scope only
        // when a toast is made.
        services.RegisterInstance<ISceneObjectInstantiator>(this);
        _scope = services.Build();
        _view = _scope.InjectTree(new ToastNotificationView());
        new Window { Content = _view }.Show();
    }

    public void Dispose() => _scope.Dispose();

    public Control Instantiate(Template template) => _scope.InjectTree(template.Create());

    [AvaloniaFact]
    public void Toasts_come_one_after_the_other_and_three_at_once_at_most()
    {
        // Asked for before the view is open, the toasts are kept, not lost: nothing is seen yet,
        // and all five come later.
        foreach (var name in "ABCDE") Ask(name.ToString());
        Turn(1);
        Assert.Equal("", Seen());

        // The steps add up: A is there at 0.2 s, B by 1.7 s and C by 3.2 s. D has to wait for a
        // place and comes by 4.6 s, when A, with its delay of 4 s, has gone.
        _ = _view.OpenAsync();
        (double Seconds, string Seen)[] course = [(0.2, "A"), (1.2, "A"), (0.3, "AB"), (1.5, "ABC"), (0.6, "ABC"), (0.8, "BCD"), (1.5, "CDE"), (5, "")];
        foreach (var (seconds, seen) in course)
        {
            Turn(seconds);
            Assert.Equal(seen, Seen());
        }
    }

    [AvaloniaFact]
    public void One_without_an_end_stays_until_it_is_pressed_and_then_frees_its_place()
    {
        _ = _view.OpenAsync();
        // A delay of 0 means no end, so these three hold all places for the full minute and B
        // waits behind them.
        for (var i = 0; i < 3; i++) Ask("A", delay: 0);
        Ask("B");
        Turn(60);
        Assert.Equal("AAA", Seen());

        Toasts().First().FindDescendantOfType<Button>()!.RaiseEvent(new(Button.ClickEvent));
        Turn(1);
        Assert.Equal("AAB", Seen());
    }

    void Ask(string term, float delay = 4) => _toasts.ShowNotification(new(ToastNotificationType.Info, term, Delay: delay));

    IEnumerable<ToastNotifComponent> Toasts() => _view.GetVisualDescendants().OfType<ToastNotifComponent>();

    string Seen() => string.Concat(Toasts().Select(toast => toast.FindDescendantOfType<TextBlock>()!.Text));

    /// <summary>
    /// Runs 20 frames a second; a part of a frame counts as a whole one. The jobs after each step
    /// let the visual tree catch up before it is searched.
    /// </summary>
    void Turn(double seconds)
    {
        for (var frame = 0; frame < seconds * 20; frame++)
        {
            _clock.Turn(TimeSpan.FromSeconds(0.05));
            _frames.Step();
            Avalonia.Threading.Dispatcher.UIThread.RunJobs();
        }
    }
}
