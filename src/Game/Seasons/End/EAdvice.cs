/*
 * Names the situations that the guide's advice at a season's end can answer.
 */
namespace Velmora.Game.Seasons;

public enum EAdvice
{
    LowStamina,
    TargetedOffer,
    StrongCardsOutsideSquad,
    LacksBoostedTraits,
    LackStrongCards,
    HasLotResources,
    HasUpgradableCards,
    Fallback,
    FtueSeason1,
    FtueSeason2,
    FtueSeason3,
}
