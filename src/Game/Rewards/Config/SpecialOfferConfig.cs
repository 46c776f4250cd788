namespace Velmora.Game.Rewards;

/// <summary>The terms and the picture at home of each special offer, by the offer's name.</summary>
public sealed record SpecialOfferConfig(Dictionary<string, SpecialOfferConfigData> LocalizationData);

public sealed record SpecialOfferConfigData(string Title, string Details, string ExtraDetails, Sprite HomeIcon);
