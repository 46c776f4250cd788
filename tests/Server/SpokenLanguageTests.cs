/*
 * Checks which of the available languages is chosen for a list of wishes, where the earlier wish
 * wins and English is the last resort.
 */
using Velmora.Server.Content;

namespace Velmora.Tests;

public class SpokenLanguageTests
{
    [Theory]
    [InlineData("pt_PT", "pt")]
    [InlineData("pt-BR", "pt-BR")]
    [InlineData("pt_br", "pt-BR")]
    [InlineData("pt-AO", "pt")]
    [InlineData("zh", "zh-CN")]
    [InlineData("fi zh-Hans pt", "zh-CN")]
    [InlineData("../pt", "en")]
    public void The_server_speaks_the_nearest_language_that_it_has(string wishes, string language)
    {
        var content = Directory.CreateTempSubdirectory("velmora-");
        var folder = content.CreateSubdirectory("texts/server").FullName;
        foreach (var code in new[] { "en", "pt-BR", "pt", "zh-CN" }) File.WriteAllText(Path.Combine(folder, $"{code}.json"), "{}");
        var texts = new Texts(new("") { ContentFolder = content.FullName });
        // The folder is gone before the language is asked for, so Texts must have read the files
        // when it was made.
        content.Delete(recursive: true);

        Assert.Equal(language, texts.Spoken(wishes.Split(' ')));
    }
}
