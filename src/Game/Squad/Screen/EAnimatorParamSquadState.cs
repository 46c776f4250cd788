namespace Velmora.Game.Squad;

/// <summary>The looks of the squad screen, each a style class such as "SquadState-HalfTime".</summary>
public enum EAnimatorParamSquadState
{
    Default = 0,
    Stopper = 1,
    HalfTime = 2,
    PreGame = 3,
    DrawerExpanded = 4,
    Stamina = 5,
    SwapWith = 6,
    DragDrawerSwap = 7,
}
