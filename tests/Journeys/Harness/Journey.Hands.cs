using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

// What the player does with mouse and keys. Places and distances are in units of the stage.
public sealed partial class Journey
{
    static readonly Point MiddleOfStage = new(720, 1280);

    readonly HashSet<string> _typed = [];
    Point _pointer;
    bool _isHeld;

    /// <summary>Presses the button that shows this text, or carries this name, as soon as nothing lies over it.</summary>
    public async Task Press(string button, int times = 1)
    {
        Control? target = null;
        await Until(() => (target = FindButton(button)) != null && HasSeen(target), $"press \"{button}\"");
        for (var i = 0; i < times; i++) Click(target!);
        await Pass(0.05);
    }

    public bool CanPress(string button) => FindButton(button) != null;

    /// <summary>Presses the place where this text stands, whatever it belongs to.</summary>
    public async Task Touch(string text) => await Touch(await Find<TextBlock>(shown => shown.Text?.Contains(text, StringComparison.OrdinalIgnoreCase) == true));

    public async Task Touch(Control target)
    {
        for (var wait = 0; wait < 30 && ButtonOver(target) is { IsEffectivelyEnabled: true } && !HasSeen(target); wait++) await Pass(0.05);
        Click(target);
        await Pass(0.05);
    }

    public Task Touch(Point place)
    {
        Click(place);
        return Pass(0.05);
    }

    /// <summary>Presses and lets go, and no time passes.</summary>
    public void Click(Point place)
    {
        Grab(place);
        Release();
    }

    /// <summary>Puts the mouse there, with its button as it is.</summary>
    public void Hover(Point place) => Window.MouseMove(InWindow(_pointer = place), _isHeld ? RawInputModifiers.LeftMouseButton : RawInputModifiers.None);

    /// <summary>Presses and keeps the button down, until <see cref="Drop"/>.</summary>
    public Task Hold(Control target, double seconds = 0) => Hold(Middle(target), seconds);

    public Task Hold(Point place, double seconds = 0)
    {
        Grab(place);
        return Pass(seconds);
    }

    /// <summary>Moves the mouse in a straight line, a little each frame.</summary>
    public async Task MoveTo(Point end, double seconds = 0.5)
    {
        var (start, frames) = (_pointer, Math.Max(1, (int)(seconds * 60)));
        for (var frame = 1; frame <= frames; frame++)
        {
            Hover(start + (end - start) * frame / frames);
            await Step();
        }
    }

    /// <summary>Drags, and holds it there until <see cref="Drop"/>.</summary>
    public Task Drag(Point start, Point end, double seconds = 0.5)
    {
        Grab(start);
        return MoveTo(end, seconds);
    }

    public Task Drag(Control from, Control to) => Drag(Middle(from), Middle(to));

    /// <summary>Drags what carries this name, and holds it there until <see cref="Drop"/>.</summary>
    public Task Drag(string name, double across, double down = 0)
    {
        var start = Middle(Seen<Control>().First(one => one.Name == name));
        return Drag(start, start + new Vector(across, down));
    }

    public Task Drop()
    {
        Release();
        return Pass(0.05);
    }

    /// <summary>Turns the wheel, over the middle of the stage unless a place is given; below 0 the page moves up.</summary>
    public void Wheel(double notches, Point? over = null) => Window.MouseWheel(InWindow(over ?? MiddleOfStage), new Vector(0, notches));

    /// <summary>Presses a key and lets it go, and no time passes.</summary>
    public void Key(Key key, RawInputModifiers modifiers = RawInputModifiers.None)
    {
        Window.KeyPress(key, modifiers, PhysicalKey.None, null);
        Window.KeyRelease(key, modifiers, PhysicalKey.None, null);
    }

    /// <summary>One key after the other, with a moment after each.</summary>
    public async Task Keys(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Key(key);
            await Pass(0.05);
        }
    }

    /// <summary>Presses a button by the keyboard alone: Tab until it has the focus, then Enter.</summary>
    public async Task PressByKeys(string button)
    {
        await Until(() => CanPress(button), $"press \"{button}\"");
        for (var tabs = 0; Focused is not Button focused || !IsCalled(focused, button); tabs++)
        {
            if (tabs == 200) Fail($"The keyboard doesn't reach \"{button}\".");
            Key(Avalonia.Input.Key.Tab);
        }
        await Keys(Avalonia.Input.Key.Enter);
    }

    /// <summary>Types into whatever has the focus.</summary>
    public void Type(string text)
    {
        _typed.Add(text);
        Window.KeyTextInput(text);
    }

    /// <summary>Writes into the field with this placeholder or name.</summary>
    public async Task Write(string field, string text)
    {
        TextBox? box = null;
        await Until(() => (box = Seen<TextBox>().FirstOrDefault(one => (one.PlaceholderText == field || one.Name == field) && IsOnTop(one))) != null, $"write into \"{field}\"");
        Click(box!);
        box!.SelectAll();
        Type(text);
        await Pass(0.05);
    }

    void Click(Control target)
    {
        // what has just appeared may have moved it
        Window.UpdateLayout();
        Click(Middle(target));
    }

    void Grab(Point place)
    {
        Hover(place);
        _isHeld = true;
        Window.MouseDown(InWindow(place), MouseButton.Left, RawInputModifiers.LeftMouseButton);
    }

    void Release()
    {
        _isHeld = false;
        Window.MouseUp(InWindow(_pointer), MouseButton.Left);
    }

    Button? FindButton(string button) => Seen<Button>().FirstOrDefault(one => one.IsEffectivelyEnabled && IsCalled(one, button) && IsOnTop(one));

    /// <summary>A press on it would count, since it hasn't just come to where the player pressed last.</summary>
    bool HasSeen(Control target) => ButtonOver(target) is { IsEffectivelyEnabled: true } button && Stage.Haste.Allows(button, Middle(target));

    Button? ButtonOver(Control target)
    {
        // what has just appeared may have moved it
        Window.UpdateLayout();
        return (Window.InputHitTest(InWindow(Middle(target)), enabledElementsOnly: false) as Visual)?.FindAncestorOfType<Button>(includeSelf: true);
    }

    static bool IsCalled(Button button, string name) => button.Name == name || $"{button.Tag as EGameState?}" == name || TextsIn(button).Contains(name, StringComparer.OrdinalIgnoreCase);
}
