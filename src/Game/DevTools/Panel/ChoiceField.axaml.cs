using Avalonia.Controls;

namespace Velmora.Game.DevTools;

/// <summary>Shows a value of an enumeration; a press unfolds the others.</summary>
public partial class ChoiceField : UserControl
{
    public ChoiceField() => InitializeComponent();

    /// <summary>A button would take an underscore for the mark of its key.</summary>
    public static string Caption(string name) => name.Replace('_', ' ');

    public void Offer(Enum current, Action<Enum> choose)
    {
        Current.Content = Caption($"{current}");
        Choices.Children.Clear();
        foreach (Enum value in Enum.GetValues(current.GetType()))
        {
            var chip = new Button { Classes = { "chip" }, Content = Caption($"{value}") };
            chip.Click += (_, _) =>
            {
                (Current.Content, Current.IsChecked) = (chip.Content, false);
                choose(value);
            };
            Choices.Children.Add(chip);
        }
    }
}
