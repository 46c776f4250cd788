using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.Interactivity;
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Account;

/// <summary>Lets the player change a name. It stays open until the server has taken the new one, or the player goes back.</summary>
public partial class EditNamePanel : UserControl
{
    [Inject] readonly SoundPlayer _sounds = null!;

    Func<string, Task<string?>>? _save;

    public EditNamePanel()
    {
        InitializeComponent();
        Clear.Click += (_, _) => ClearInputField();
    }

    /// <param name="save">Gives the term that tells why the name is refused, or nothing when it is taken.</param>
    public void Show(string titleTerm, string currentName, Func<string, Task<string?>> save)
    {
        Popup.Bind(HeaderedContentControl.HeaderProperty, Terms.Live(titleTerm));
        Wrong.Clear();
        Field.Text = currentName;
        _save = save;
        IsVisible = true;
        // only what has been laid out can take the keyboard
        UpdateLayout();
        Field.Focus();
        Field.SelectAll();
    }

    void OnSave(object? sender, RoutedEventArgs press) => Detached.Run(SendName);

    void OnBack(object? sender, RoutedEventArgs press) => Hide();

    void OnKeyDown(object? sender, KeyEventArgs press)
    {
        if (press.Key != Key.Enter) return;
        press.Handled = true;
        Detached.Run(SendName);
    }

    void ClearInputField()
    {
        Field.Clear();
        Field.Focus();
    }

    void Hide() => (_save, IsVisible) = (null, false);

    async Task SendName()
    {
        if (_save is not { } save) return;
        var refusal = await Save.WhileBusy(() => save(Field.Text?.Trim() ?? ""));
        // the player may have gone back, and have opened the panel for another name
        if (_save != save) return;
        _sounds.Post(refusal == null ? "AUE_UI_NOTIFICATION_ACCOUNTNEWNAME_ACCEPTED" : "AUE_UI_NOTIFICATION_ACCOUNTNEWNAME_FORBIDDEN");
        if (refusal == null) Hide();
        else Wrong.Show(refusal, Field);
    }
}
