/*
 * Checks the layer that shows native dialogs on the stage: their order, their answers, and how the
 * keyboard behaves while one is open. The tests open dialogs through NativeDialog, then press
 * buttons by caption or send real key events to the window, and look at the layer or the answer's
 * task. Layer, frames and stage keys share a hand-driven clock, so time passes only where a test
 * turns it.
 */
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.Threading;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class DialogLayerTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly NativeDialog _dialogs = new();
    readonly DialogLayer _layer;
    readonly Window _window;

    public DialogLayerTests()
    {
        _frames = new(_clock);
        _layer = new(_dialogs, _frames);
        // The button "Below" lies under the layer and gives the focus somewhere to escape to,
        // which the keyboard test would notice.
        var stage = new Panel { Classes = { "stage" }, Children = { new Button { Content = "Below" }, _layer } };
        _window = new Window { Width = 720, Height = 1280, Content = new Viewbox { Child = stage } };
        _window.Show();
        _ = new StageKeys(stage, _window, new() { Clock = _clock });
    }

    [AvaloniaFact]
    public async Task Dialogs_come_one_after_the_other_and_answer_with_the_pressed_button()
    {
        var start = _dialogs.AskAsync("The game didn't start", "The server doesn't answer.", "Try again", "Quit");
        var wasRead = false;
        // The first dialog is still unanswered, so this one has to wait; the texts below are those
        // of the first alone.
        _dialogs.OpenDialog("No connection", "We go on as soon as it's back.", "Ok", () => wasRead = true);
        Assert.Equal(["The game didn't start", "The server doesn't answer.", "Try again", "Quit"], Texts());

        Press("Quit");

        // The answer is the index of the pressed button, 1 for "Quit". The limit keeps a missing
        // answer from hanging the run.
        Assert.Equal(1, await start.WaitAsync(TimeSpan.FromSeconds(10)));
        Assert.Equal(["No connection", "We go on as soon as it's back.", "Ok"], Texts());
        Press("Ok");
        Assert.True(wasRead);
        Assert.False(_layer.IsVisible);
    }

    [AvaloniaTheory, InlineData(0), InlineData(1)]
    public void The_keyboard_stays_inside_the_dialog(int tabs)
    {
        _dialogs.OpenDialog("Error", "That didn't work", "Ok");
        // Has the dialog laid out and drawn before the first key arrives.
        _window.CaptureRenderedFrame();

        // With a single button, Tab must come back to it, so Enter closes the dialog with or
        // without a Tab before it.
        for (var i = 0; i < tabs; i++) Press(Key.Tab);
        Press(Key.Enter);

        Assert.Null(_dialogs.Current.CurrentValue);
    }

    [AvaloniaFact]
    public void A_press_that_was_on_its_way_when_the_dialog_came_agrees_to_nothing()
    {
        var answer = _dialogs.OfferAsync("Enjoying the game?", "Tell others.", "Yes", "Not now");
        _window.CaptureRenderedFrame();

        Press(Key.Enter);
        Assert.False(answer.IsCompleted);

        // Half a second in five frames. The clock turns before each step, as the frame takes its
        // time from it; after that Enter counts as an answer.
        for (var i = 0; i < 5; i++)
        {
            _clock.Turn(TimeSpan.FromSeconds(0.1));
            _frames.Step();
        }
        Dispatcher.UIThread.RunJobs();
        Press(Key.Enter);
        Assert.True(answer.IsCompleted);
    }

    /// <summary>
    /// A dialog with one button is a message, and Escape closes it. With two there is a choice to
    /// make, so the dialog stays.
    /// </summary>
    [AvaloniaTheory, InlineData(true, "Ok"), InlineData(false, "Try again", "Quit")]
    public void Escape_closes_a_message_but_answers_no_question(bool isClosed, params string[] buttons)
    {
        var answer = _dialogs.AskAsync("Error", "That didn't work", buttons);
        _window.CaptureRenderedFrame();

        Press(Key.Escape);

        Assert.Equal(isClosed, answer.IsCompleted);
    }

    void Press(Key key)
    {
        _window.KeyPress(key, RawInputModifiers.None, PhysicalKey.None, null);
        _window.KeyRelease(key, RawInputModifiers.None, PhysicalKey.None, null);
    }

    IEnumerable<string?> Texts()
    {
        // The layer follows the current dialog through queued jobs, so they have to run before its
        // texts are read.
        Dispatcher.UIThread.RunJobs();
        return _layer.GetVisualDescendants().OfType<TextBlock>().Select(text => text.Text);
    }

    void Press(string text)
    {
        // Single makes the test fail if the caption is missing or appears twice.
        var button = _layer.GetVisualDescendants().OfType<Button>().Single(button => Equals(button.Content, text));
        button.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
        Dispatcher.UIThread.RunJobs();
    }
}
