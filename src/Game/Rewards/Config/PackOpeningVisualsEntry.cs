using Velmora.Art;

namespace Velmora.Game.Rewards;

/// <summary>The pictures of a pack. All follow from its foil.</summary>
/// <param name="LeaguePackStickerTexture">Tells packs of the same foil apart.</param>
public sealed record PackOpeningVisualsEntry(PackDesign Design, Sprite? LeaguePackStickerTexture = null)
{
    public Sprite Texture => $"pack:{Design}";
    public Sprite TileTexture => Texture;
    public Sprite RewardSprite => Texture;
    public Sprite PackTop => $"pack:{Design}:{PackPart.Top}";
    public Sprite PackBottom => $"pack:{Design}:{PackPart.Bottom}";
}
