using Velmora.Game.Backend;

namespace Velmora.Game.App;

public static class CardsUtils
{
    const SkillTarget Lanes = SkillTarget.POSITIONAL_LANE_FWD | SkillTarget.POSITIONAL_LANE_MID | SkillTarget.POSITIONAL_LANE_DEF;

    /// <summary>Whom a skill helps, as the name of its mark. The footballer with all three lanes is the whole team.</summary>
    public static string GetSkillBracket(Skill skill)
    {
        var targets = skill.Effects.Aggregate(default(SkillTarget), (all, effect) => all | effect.Target);
        var lanes = targets & Lanes;
        if (targets.HasFlag(SkillTarget.FOOTBALLER)) return lanes == 0 ? "Self" : lanes == Lanes ? "Team" : "SelfLane";
        if (lanes != 0) return "Lane";
        return targets == SkillTarget.TEAM ? "Team" : "Self";
    }

    /// <summary>A card of the shop, in the form in which cards are drawn.</summary>
    /// <param name="deal">Tells the album's sets into which the card fits.</param>
    public static UserFootballer ParseSingleCardDataIntoFootballerData(ShopSingleCardData card, DailyDealsShop? deal = null) => new()
    {
        FootballerId = card.PlayerId,
        CardData = new()
        {
            UserCardId = card.Id,
            CardName = card.Name,
            Rarity = card.Rarity.ToUpperInvariant(),
            Edition = card.Edition,
            Template = card.Template,
            PrimaryPitchArea = card.PrimaryPitchArea,
            Stats = card.ProRataStats,
            OverallRating = card.ProRataStats.OverallRating,
            HeadshotAssetSource = card.HeadshotAssetSource,
            Player = new() { Country = card.LeagueCountry, CountryCode = card.CountryCode, Position = card.Position, FirstName = card.FirstName, LastName = card.LastName },
            BoostStats = card.Boosts is { } boosts ? new() { Attack = boosts.Attack, Defense = boosts.Defense, Pressing = boosts.Pressing, Possession = boosts.Possession } : new(),
            ApplicableCollectionSetIds = deal?.ShopCollectionData?.SetsOf(card.Id, card.Id) ?? [],
        },
    };
}
