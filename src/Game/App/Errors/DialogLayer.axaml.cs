using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using R3;

namespace Velmora.Game.App;

/// <summary>Shows the dialogs. It lies above everything else on the stage and takes every press while a dialog is open.</summary>
public partial class DialogLayer : UserControl
{
    readonly NativeDialog _dialogs = new();
    readonly Frames _frames = null!;
    IDisposable? _showing;

    public DialogLayer() => InitializeComponent();

    public DialogLayer(NativeDialog dialogs, Frames frames) : this() => (_dialogs, _frames) = (dialogs, frames);

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        _showing = _dialogs.Current.Subscribe(Show);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        _showing?.Dispose();
    }

    void Show(Dialog? dialog)
    {
        // without the step in between, the next dialog would only change the texts of the last one
        Content = null;
        Content = dialog;
        IsVisible = dialog != null;
    }

    /// <summary>A dialog may come by itself: the press that was on its way must not agree to anything.</summary>
    void Welcome(object? sender, RoutedEventArgs e)
    {
        var (button, answer) = ((Button)sender!, ButtonOf(sender));
        if (!answer.IsWayBack) button.IgnorePresses(_frames);
        if (answer.IsMain) button.Focus();
    }

    void Press(object? sender, RoutedEventArgs e) => _dialogs.Press(ButtonOf(sender).Place);

    static DialogButton ButtonOf(object? control) => (DialogButton)((Button)control!).DataContext!;
}
