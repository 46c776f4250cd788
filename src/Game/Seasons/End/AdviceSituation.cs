using Velmora.Game.Backend;

namespace Velmora.Game.Seasons;

/// <summary>What the guide looks at when a season is over.</summary>
public sealed record AdviceSituation(UserSquad? Squad, int TargetTeamOvr)
{
    /// <summary>The last one that was completed; none once the tutorial is over.</summary>
    public int? TutorialSeason { get; init; }

    /// <summary>The shop has a pack for this league that can still be bought.</summary>
    public bool IsTargetedOfferActive { get; init; }

    /// <summary>A card stands here once for each of the tier's requirements that it meets.</summary>
    public IReadOnlyList<UserFootballer> FittingReserve { get; init; } = [];

    public IReadOnlyList<int> BoostedTraits { get; init; } = [];
    public int Coins { get; init; }
    public int Gems { get; init; }

    IEnumerable<CardData> Eleven => Squad?.Roster.Select(entry => entry.FootballerData?.CardData).OfType<CardData>() ?? [];

    /// <summary>The first that applies.</summary>
    public EAdvice Choose(AdvicesConfig rules) =>
        TutorialSeason is { } season ? season switch { 3 => EAdvice.FtueSeason3, 2 => EAdvice.FtueSeason2, _ => EAdvice.FtueSeason1 }
        : (Squad?.TeamStaminaPercentage ?? 0) < rules.StaminaLowUnderPercentage ? EAdvice.LowStamina
        : IsTargetedOfferActive ? EAdvice.TargetedOffer
        : CountStrongReserves(rules) >= rules.MinStrongerCards ? EAdvice.StrongCardsOutsideSquad
        : IsLackingBoostedTraits(rules) ? EAdvice.LacksBoostedTraits
        : Squad?.TeamOvr < TargetTeamOvr ? EAdvice.LackStrongCards
        : Coins > rules.LotOfResourcesCoins || Gems > rules.LotOfResourcesGems ? EAdvice.HasLotResources
        : Eleven.Count(card => card.IsReadyToUpgrade()) >= rules.MinUpgradableCards ? EAdvice.HasUpgradableCards
        : EAdvice.Fallback;

    int CountStrongReserves(AdvicesConfig rules)
    {
        var weakest = Eleven.Min(card => (int?)card.OverallRating);
        return FittingReserve.Count(reserve => reserve.StaminaPercentage > rules.StrongCardStaminaHigherThanPercentage && reserve.CardData.OverallRating > weakest);
    }

    /// <summary>Nobody can lack more of them than the tier has.</summary>
    bool IsLackingBoostedTraits(AdvicesConfig rules) =>
        BoostedTraits.Count(id => Squad?.Traits.ActiveTraits.Exists(trait => trait.Id == id) == true) < Math.Min(rules.LackBoostedTraitsWhenUnder, BoostedTraits.Count);
}
