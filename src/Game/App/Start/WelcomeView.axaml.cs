/*
 * Injection adds one radio button per language name, whose position in the list is the index
 * handed to the localization service.
 */
using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The first screen: choose a language, or leave.</summary>
public partial class WelcomeView : VelmoraBaseView
{
    public WelcomeView() => InitializeComponent();

    public void Inject(LocalizationService localization, GameOptions options)
    {
        Quit.Click += (_, _) => options.Quit();
        var names = localization.GetAllLanguagesNames();
        for (var i = 0; i < names.Count; i++)
        {
            // The handler needs its own copy: all closures share i, which equals names.Count once
            // the loop has ended.
            var index = i;
            var choice = new RadioButton { Classes = { "tab" }, Content = names[i], IsChecked = i == localization.GetActiveLanguageIndex() };
            choice.Click += (_, _) => Detached.Run(() => localization.ChangeLanguage(index));
            Languages.Children.Add(choice);
        }
    }
}
