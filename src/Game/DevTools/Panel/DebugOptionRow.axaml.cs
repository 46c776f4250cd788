/*
 * Builds one row of the panel for an option. The constructor picks the form from the member and
 * its present value, and the matching Show method reveals that control and wires it to the option.
 * Changes are written at once, without a button to confirm them.
 */
using System.Reflection;
using Avalonia.Controls;

namespace Velmora.Game.DevTools;

/// <summary>A button, a switch, a choice or a field, by the kind of the option.</summary>
public partial class DebugOptionRow : UserControl
{
    public DebugOptionRow() => InitializeComponent();

    public DebugOptionRow(DebugOption option) : this()
    {
        Option = option;
        Label.Text = option.Label;
        // Methods are sorted out first, because they have no value and would otherwise end as text
        // fields. Numbers and strings are what the last branch is for.
        if (option.Member is MethodInfo) ShowAction(option);
        else if (option.Value is bool isOn) ShowSwitch(option, isOn);
        else if (option.Value is Enum value) ShowChoice(option, value);
        else ShowField(option);
    }

    public DebugOption? Option { get; }

    void ShowAction(DebugOption option)
    {
        (Setting.IsVisible, Action.IsVisible, Action.Content) = (false, true, ChoiceField.Caption(option.Label));
        Action.Click += (_, _) => Detached.Run(option.Run);
    }

    void ShowSwitch(DebugOption option, bool isOn)
    {
        (Switch.IsVisible, Switch.IsChecked) = (true, isOn);
        // IsChecked can be null, which counts as off.
        Switch.IsCheckedChanged += (_, _) => option.Value = Switch.IsChecked == true;
    }

    void ShowChoice(DebugOption option, Enum value)
    {
        Choice.IsVisible = true;
        Choice.Offer(value, chosen => option.Value = chosen);
    }

    void ShowField(DebugOption option)
    {
        (Field.IsVisible, Field.Text) = (true, option.Text);
        // Writes with each change of the text. In a field for whole numbers "12" is kept, while
        // "12a" leaves the 12, which comes back when the field loses focus.
        Field.TextChanged += (_, _) => option.Write(Field.Text ?? "");
        // the option may have kept something else than what was typed
        Field.LostFocus += (_, _) => Field.Text = option.Text;
    }
}
