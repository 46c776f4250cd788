/*
 * Presents the server's Story in the form the screens use: picture addresses are passed on, names
 * and texts are localized, and the colour is turned into Avalonia's byte order. Most properties
 * read the story at each call, but the intro texts are fixed at construction.
 */
using System.Globalization;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>What a league tells of itself when it is entered for the first time.</summary>
public sealed class OnboardingStoryConfig(Story story)
{
    const uint DefaultTextColor = 0xFF61617D;

    public string CardPack1TextureUrl => story.CardPack1;
    public string CardPack2TextureUrl => story.CardPack2;
    public string CardPack3TextureUrl => story.CardPack3;
    public string CardsFanTextureUrl => story.CardsFan;
    public string BackgroundTextureUrl => story.Background;
    public string StadiumBackgroundTextureUrl => story.StadiumBackground;
    public string CharacterLargeTextureUrl => story.Character.LargeImage;
    public string CharacterSmallTextureUrl => story.Character.SmallImage;
    public string CharacterName => StringToLocalizationKey.LocalizeGuide(story.Character.Name);
    /// <summary>
    /// Looked up once, in the language of that moment. After a change of language a new object is
    /// needed, while CharacterName follows by itself.
    /// </summary>
    public string[] IntroText { get; } = [.. story.IntroTextLocKeys.Select(key => Terms.Get("Leagues/" + key))];

    /// <summary>The server writes the opacity last.</summary>
    public Color TextDisplayColor
    {
        get
        {
            // Needs a '#' and exactly eight hex digits. Avalonia wants the opacity first, so the
            // last byte is rotated to the front: "#11223344" is read as 0x11223344 and becomes
            // 0x44112233.
            var rgba = story.TextDisplayColorHex is ['#', .. { Length: 8 } digits] && uint.TryParse(digits, NumberStyles.HexNumber, null, out var read)
                ? read
                : DefaultTextColor;
            return Color.FromUInt32(uint.RotateRight(rgba, 8));
        }
    }
}
