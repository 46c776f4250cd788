/*
 * Carries the texts, images, character and trait effects that dress a league, as JSON brings them.
 * The attribute on Story makes Json.NET skip nulls, so a member sent as null keeps its initial
 * empty text, empty list or new character, just as if its key were missing.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>How a league presents itself. Its lists and its character are there also when the server sends none.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed class Story
{
    [JsonProperty("introText")]
    public List<string> IntroTextLocKeys { get; set; } = [];

    public string CardPack1 { get; set; } = "";
    public string CardPack2 { get; set; } = "";
    public string CardPack3 { get; set; } = "";
    public string CardsFan { get; set; } = "";
    public StoryCharacter Character { get; set; } = new();
    public string Background { get; set; } = "";

    [JsonProperty("textDisplayColor")]
    public string TextDisplayColorHex { get; set; } = "";

    public string StadiumBackground { get; set; } = "";
    public List<TraitsEffect> TraitsEffects { get; set; } = [];
}

/// <summary>
/// The null handling set on Story covers Story's own members and doesn't reach into this class.
/// </summary>
public sealed class StoryCharacter
{
    [JsonProperty("largeImageUrl")]
    public string LargeImage { get; set; } = "";

    [JsonProperty("smallImageUrl")]
    public string SmallImage { get; set; } = "";

    public string Name { get; set; } = "";
}
