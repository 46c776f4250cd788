using Avalonia.Media;
using Velmora.Game.App;

namespace Velmora.Game.Home;

/// <param name="LanguageChoiceSprite">For each language, the country whose flag stands for it.</param>
public sealed record SettingsLanguagesConfig(SerializableDictionary<string, string> LanguageChoiceSprite)
{
    public IImage GetPicture(string language) => Pictures.Flag(LanguageChoiceSprite.GetValueOrDefault(language, ""));
}
