/*
 * Marks the given text fields as invalid and shows one message for them all, until Clear undoes
 * both.
 */
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>Tells below text fields what is wrong with them, until the player changes one.</summary>
public sealed class FieldError : TextBlock
{
    TextBox[] _fields = [];

    public FieldError()
    {
        Classes.AddRange(["body", "error"]);
        IsVisible = false;
    }

    protected override Type StyleKeyOverride => typeof(TextBlock);

    public void Show(string term, params TextBox[] fields)
    {
        // Lets go of the fields of an earlier call first, or an edit in one of those would hide
        // the new message.
        Clear();
        _fields = fields;
        foreach (var field in fields)
        {
            DataValidationErrors.SetErrors(field, [term]);
            field.TextChanging += Clear;
        }
        this.SetTerm(term);
        IsVisible = true;
    }

    public void Clear()
    {
        foreach (var field in _fields)
        {
            DataValidationErrors.ClearErrors(field);
            field.TextChanging -= Clear;
        }
        _fields = [];
        IsVisible = false;
    }

    /// <summary>
    /// One edited field clears the marks of all.
    /// </summary>
    void Clear(object? sender, TextChangingEventArgs change) => Clear();
}
