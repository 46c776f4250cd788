using Avalonia.Media;
using Material.Icons;
using R3;

namespace Velmora.Game.App;

/// <summary>A message that the player answers with one of its buttons.</summary>
public sealed record Dialog(string Title, string Message, IReadOnlyList<DialogButton> Buttons)
{
    /// <summary>Of what it is about.</summary>
    public MaterialIconKind Icon { get; init; } = MaterialIconKind.AlertOutline;

    public Geometry Picture => new IconExtension(Icon).ProvideValue();

    /// <summary>A control between the message and the buttons.</summary>
    public object? Details { get; init; }

    internal TaskCompletionSource<int> Answer { get; } = new();
}

/// <param name="IsWayBack">Escape presses it.</param>
/// <param name="IsNeutral">Looks like the other answers: the game has no wish here.</param>
public sealed record DialogButton(int Place, string Text, bool IsWayBack = false, bool IsNeutral = false)
{
    public bool IsMain => Place == 0 && !IsNeutral;

    public bool IsMinor => Place > 0 && !IsNeutral;
}

/// <summary>
/// Dialogs above every layer, one after the other. They need nothing else of the game, so they also work when its start has failed.
/// </summary>
public sealed class NativeDialog
{
    readonly List<Dialog> _open = [];
    readonly ReactiveProperty<Dialog?> _current = new(null);

    /// <summary>The dialog on the screen.</summary>
    public ReadOnlyReactiveProperty<Dialog?> Current => _current;

    /// <summary>Ends with the place of the pressed button, counted from 0. The first one is the main button; alone, it is also the way back.</summary>
    public Task<int> AskAsync(string title, string message, params IReadOnlyList<string> buttons) =>
        Show(new(title, message, [.. buttons.Select((text, place) => new DialogButton(place, text, IsWayBack: buttons.Count == 1))]));

    /// <summary>True when the player accepts. Declining does no harm, so Escape does it too.</summary>
    /// <param name="token">Takes the offer back, as if it were declined.</param>
    public async Task<bool> OfferAsync(
        string title, string message, string accept, string decline, CancellationToken token = default, MaterialIconKind icon = MaterialIconKind.Help)
    {
        var offer = new Dialog(title, message, [new(0, accept), new(1, decline, IsWayBack: true)]) { Icon = icon };
        var answer = Show(offer);
        using var withdrawal = token.Register(() => Close(offer, 1));
        return await answer == 0;
    }

    /// <summary>Shows a message with one button and doesn't wait for it.</summary>
    public void OpenDialog(string title, string message, string buttonText, Action? okAction = null) => Detached.Run(async () =>
    {
        await AskAsync(title, message, buttonText);
        okAction?.Invoke();
    });

    /// <summary>The player has pressed a button of the present dialog.</summary>
    public void Press(int button)
    {
        if (_current.Value is { } answered) Close(answered, button);
    }

    /// <summary>Ends with the place of the pressed button.</summary>
    public Task<int> Show(Dialog dialog)
    {
        _open.Add(dialog);
        if (_open.Count == 1) _current.Value = dialog;
        return dialog.Answer.Task;
    }

    void Close(Dialog dialog, int button)
    {
        _open.RemoveAll(open => ReferenceEquals(open, dialog));
        if (ReferenceEquals(_current.Value, dialog)) _current.Value = _open.FirstOrDefault();
        dialog.Answer.TrySetResult(button);
    }
}
