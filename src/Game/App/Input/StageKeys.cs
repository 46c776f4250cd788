using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>
/// The keyboard on the stage. The focus stays within <see cref="Reach"/>: a popup takes it and gives it back when it closes. Tab walks what can be
/// pressed, Enter presses the main button (class <c>primary</c>), Escape the way back (class <c>back</c>) or else the tab of home (class <c>home</c>).
/// What the tutorial leads to (class <c>lead</c>) takes Enter and Space, wherever the focus is.
/// </summary>
public sealed class StageKeys
{
    readonly Control _stage;
    readonly TopLevel _window;
    readonly Haste _haste;

    /// <summary>Who had the focus when something came over him or his screen left, the latest last.</summary>
    readonly List<Control> _covered = [];

    /// <summary>Who had the frame around the focus at the last look.</summary>
    Control? _framed;

    /// <summary>The view that holds the focus for want of anything better.</summary>
    Control? _keeper;

    /// <summary>A button that has the focus only because it was clicked.</summary>
    Control? _clicked;

    /// <summary>The key that went down last has done its work, or none at all: its way up must press nothing more.</summary>
    bool _isSpent;

    bool _hasWalked;

    /// <summary>Enter, Space or Escape, for as long as it is down: it repeats itself, but the player has pressed once.</summary>
    Key? _held;

    public StageKeys(Control stage, TopLevel window, Haste haste)
    {
        (_stage, _window, _haste) = (stage, window, haste);
        window.AddHandler(InputElement.KeyDownEvent, PressOnce, RoutingStrategies.Tunnel);
        window.AddHandler(InputElement.KeyUpEvent, LetGo, RoutingStrategies.Tunnel, handledEventsToo: true);
        window.AddHandler(InputElement.KeyUpEvent, Withhold, RoutingStrategies.Tunnel);
        window.AddHandler(InputElement.TextInputEvent, Withhold, RoutingStrategies.Tunnel);
        window.AddHandler(InputElement.TextInputEvent, (_, text) =>
        {
            if (text.Source is TextBox) haste.Forget();
        }, RoutingStrategies.Tunnel);
        stage.GotFocus += (_, focus) => NoteClick(focus.NavigationMethod == NavigationMethod.Pointer ? focus.Source : null);
        stage.KeyDown += Answer;
        // while he was elsewhere, the key's way up went there
        if (window is WindowBase shell) shell.Activated += (_, _) => _held = null;
    }

    Control? Focused => _window.FocusManager?.GetFocusedElement() as Control;

    Control? Framed => Focused?.Classes.Contains(":focus-visible") == true ? Focused : null;

    /// <summary>The frame around the focus is drawn above everything: it must not stay on what a popup covers.</summary>
    public void Tick()
    {
        // a screen may have come and taken the focus since
        if (_framed != null && Framed == null && !_stage.Reaches(_framed)) Cover(_framed);
        _covered.RemoveAll(HasGone);
        _framed = Framed;
        // the player has walked on from whoever is within reach again
        if (_covered.Count > 0 && _framed != null && _stage.Reaches(_framed)) _covered.RemoveAll(_stage.Reaches);
        if (_framed != null || _covered.Exists(control => control.IsEffectivelyVisible) && (Focused == null || Focused == _keeper)) Settle();
        _haste.Watch(place => place is { } here ? (_stage.InputHitTest(here) as Visual)?.FindAncestorOfType<Button>(includeSelf: true)
            : Find(IsLead) ?? (Focused is Button focused && focused != _clicked && _stage.Reaches(focused) ? focused : Find(IsMain)));
    }

    /// <summary>A screen that hides while it is open comes back as it was. Whatever else comes again may be about something new.</summary>
    static bool HasGone(Control control) => !control.IsAttachedToVisualTree()
        || !control.IsEffectivelyVisible && control.FindAncestorOfType<VelmoraBaseView>() is not { IsOpen: true, IsVisible: false };

    static bool IsLead(Button button) => button.Classes.Contains("lead");

    static bool IsMain(Button button) => button.Classes.Contains("primary") || button.IsDefault;

    void NoteClick(object? clicked)
    {
        _clicked = clicked as Button;
        if (clicked != null)
        {
            _covered.RemoveAll(control => !control.IsEffectivelyVisible);
            _framed = null;
        }
        // a click beside all buttons, on a bar for one, must not take the keys from the screen in front
        if (clicked is VelmoraBaseView view) _keeper = view;
    }

    void PressOnce(object? sender, KeyEventArgs press)
    {
        if (press.Key == _held) press.Handled = true;
        else Direct(press);
        // a field writes as many spaces as the key repeats
        if (press.Key is Key.Enter or Key.Escape || press.Key == Key.Space && press.Source is not TextBox) _held = press.Key;
    }

    void LetGo(object? sender, KeyEventArgs release)
    {
        if (release.Key == _held) _held = null;
    }

    void Direct(KeyEventArgs press)
    {
        if (press.KeyModifiers.HasFlag(KeyModifiers.Alt)) return;
        if (Lead(press)) return;
        if (_clicked != null && _clicked == Focused && press.Key is not (Key.Tab or Key.Space)) Keep();
        var focused = Settle();
        _isSpent = press.Key is Key.Enter or Key.Space && focused is Button button && !_haste.Takes(button);
        if (press.Key == Key.Tab) Walk(backwards: press.KeyModifiers.HasFlag(KeyModifiers.Shift));
        else if (focused == press.Source && !_isSpent) return;
        else if (!_isSpent) focused?.RaiseEvent(new KeyEventArgs { RoutedEvent = InputElement.KeyDownEvent, Key = press.Key, KeyModifiers = press.KeyModifiers });
        press.Handled = true;
    }

    /// <summary>A field keeps its keys, and so does a button that the player has just walked to.</summary>
    bool Lead(KeyEventArgs press)
    {
        var isPress = press.Key is Key.Enter or Key.Space;
        var hasChosen = isPress && Focused is { } focused && (focused is TextBox || focused is Button && _hasWalked) && _stage.Reaches(focused);
        _hasWalked = press.Key is Key.Tab or Key.Left or Key.Right or Key.Up or Key.Down;
        if (_hasWalked) _haste.Forget();
        return press.Handled = _isSpent = isPress && !hasChosen && Press(IsLead);
    }

    void Withhold(object? sender, RoutedEventArgs input) => input.Handled = _isSpent || input.Source is Control target && !_stage.Reaches(target);

    /// <summary>For keys that no control has wanted.</summary>
    void Answer(object? sender, KeyEventArgs press)
    {
        if (press.Key == Key.Enter)
        {
            if (!Press(IsMain)) _haste.Takes(null);
        }
        else if (press.Key == Key.Escape) GoBack();
        else return;
        // also without a button: the toolkit would press a default button that lies under a cover
        press.Handled = true;
    }

    void GoBack()
    {
        _haste.Forget();
        if (!Press(button => button.Classes.Contains("back"))) Press(button => button.Classes.Contains("home"));
    }

    bool Press(Func<Button, bool> isMeant)
    {
        var meant = Find(isMeant);
        if (meant != null && _haste.Takes(meant)) meant.Press();
        return meant != null;
    }

    Button? Find(Func<Button, bool> isMeant) => _stage.GetVisualDescendants().OfType<Button>().Where(isMeant).FirstOrDefault(_stage.Reaches);

    /// <summary>Brings the focus within reach. Gives nothing while nothing can be reached.</summary>
    Control? Settle()
    {
        var focused = Focused;
        if (focused != null && focused != _keeper && _stage.Reaches(focused)) return focused;
        if (_covered.FindLast(_stage.Reaches) is { } uncovered)
        {
            _covered.Remove(uncovered);
            return uncovered.Focus(NavigationMethod.Tab) ? uncovered : Keep();
        }
        if (Framed is { } framed && framed != _keeper) Cover(framed);
        return Keep();
    }

    void Cover(Control control)
    {
        if (!_covered.Contains(control)) _covered.Add(control);
    }

    /// <summary>Gives the focus to the view in front.</summary>
    Control? Keep()
    {
        var inFront = _stage.InputHitTest(new Rect(_stage.Bounds.Size).Center, enabledElementsOnly: false) as Visual;
        _keeper = (inFront?.GetSelfAndVisualAncestors() ?? []).Reverse().Concat(_stage.GetVisualDescendants())
            .OfType<UserControl>().FirstOrDefault(view => view.Focusable && _stage.Reaches(view));
        if (_keeper != Focused) _keeper?.Focus();
        return _keeper;
    }

    /// <summary>A list that uses its cells again tells their order.</summary>
    static IEnumerable<Visual> InTabOrder(Visual place) =>
        place.GetVisualChildren().OrderBy(child => (child as InputElement)?.TabIndex ?? int.MaxValue).SelectMany(child => InTabOrder(child).Prepend(child));

    void Walk(bool backwards)
    {
        var focused = Focused;
        var controls = InTabOrder(_stage).OfType<Control>().Where(control => control == focused || control is { Focusable: true, IsTabStop: true }).ToList();
        if (backwards) controls.Reverse();
        // who stands on a whole view walks into it, either way
        var next = focused is { IsTabStop: false } ? controls.FindIndex(focused.IsVisualAncestorOf) : -1;
        if (next < 0) next = controls.IndexOf(focused!) + 1;
        controls[next..].Concat(controls[..next]).FirstOrDefault(control => control.IsTabStop && _stage.Reaches(control))?.Focus(NavigationMethod.Tab);
    }
}
