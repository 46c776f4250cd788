namespace Velmora.Game.Tutorial;

/// <summary>What a step of the script can point at or hide. Each name stands on a behaviour in the layout of some screen.</summary>
public enum EFtueTarget
{
    // squad
    SquadPlay,
    LeaguePlay,
    LeagueExtras,
    PitchCardToReplace,
    PitchCardOfStar,
    PitchCardToUpgrade,
    DrawerCard,

    // cards
    InspectorCard,
    InspectorStarCard,
    TrainingCard,

    // rewards and shop
    ShopWelcomePack,
    LeagueReward,
    EnglandLeague,
    DailyDrill,

    // album
    CollectionTab,
    CollectionTile,
}
