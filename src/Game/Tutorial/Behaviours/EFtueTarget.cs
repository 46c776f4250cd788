namespace Velmora.Game.Tutorial;

/// <summary>What a step of the script can point at or hide. Each name stands on a behaviour in the layout of some screen.</summary>
public enum EFtueTarget
{
    // squad
    SquadTab,
    SquadPlay,
    LeaguePlay,
    LeagueExtras,
    LeagueNextTier,
    LeaguePrestige,
    TierClimb,
    TopBarStamina,
    StaminaRefill,
    PitchCardToReplace,
    PitchCardOfStar,
    PitchCardToUpgrade,
    DrawerCard,

    // cards
    InspectorCard,
    InspectorStarCard,
    InspectorQuickSwap,
    InspectorSwapWith,
    InspectorConfirmSwap,
    InspectorUpgradeOption,
    InspectorUpgrade,
    InspectorClose,
    TrainingCard,

    // rewards and shop
    ShopWelcomePack,
    PackBuy,
    LeagueReward,
    EnglandLeague,
    DailyDrill,

    // album
    CollectionTab,
    CollectionTile,
    SetPlace,
    SetDone,
}
