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
    readonly NativeDialog _dialogs = new();
    readonly DialogLayer _layer;
    readonly Window _window;

    public DialogLayerTests()
    {
        _layer = new(_dialogs);
        var stage = new Panel { Classes = { "stage" }, Children = { new Button { Content = "Below" }, _layer } };
        _window = new Window { Width = 720, Height = 1280, Content = new Viewbox { Child = stage } };
        _window.Show();
        _ = new StageKeys(stage, _window, new());
    }

    [AvaloniaFact]
    public async Task Dialogs_come_one_after_the_other_and_answer_with_the_pressed_button()
    {
        var start = _dialogs.AskAsync("The game didn't start", "The server doesn't answer.", "Try again", "Quit");
        var wasRead = false;
        _dialogs.OpenDialog("No connection", "We go on as soon as it's back.", "Ok", () => wasRead = true);
        Assert.Equal(["The game didn't start", "The server doesn't answer.", "Try again", "Quit"], Texts());

        Press("Quit");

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
        _window.CaptureRenderedFrame();

        for (var i = 0; i < tabs; i++) _window.KeyPress(Key.Tab, RawInputModifiers.None, PhysicalKey.Tab, null);
        _window.KeyPress(Key.Enter, RawInputModifiers.None, PhysicalKey.Enter, null);
        _window.KeyRelease(Key.Enter, RawInputModifiers.None, PhysicalKey.Enter, null);

        Assert.Null(_dialogs.Current.CurrentValue);
    }

    [AvaloniaTheory, InlineData(true, "Ok"), InlineData(false, "Try again", "Quit")]
    public void Escape_closes_a_message_but_answers_no_question(bool isClosed, params string[] buttons)
    {
        var answer = _dialogs.AskAsync("Error", "That didn't work", buttons);
        _window.CaptureRenderedFrame();

        _window.KeyPress(Key.Escape, RawInputModifiers.None, PhysicalKey.Escape, null);

        Assert.Equal(isClosed, answer.IsCompleted);
    }

    IEnumerable<string?> Texts()
    {
        Dispatcher.UIThread.RunJobs();
        return _layer.GetVisualDescendants().OfType<TextBlock>().Select(text => text.Text);
    }

    void Press(string text)
    {
        var button = _layer.GetVisualDescendants().OfType<Button>().Single(button => Equals(button.Content, text));
        button.RaiseEvent(new RoutedEventArgs(Button.ClickEvent));
        Dispatcher.UIThread.RunJobs();
    }
}
