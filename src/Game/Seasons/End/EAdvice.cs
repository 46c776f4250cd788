using Avalonia;
using Avalonia.Controls;
using Avalonia.Interactivity;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.MatchScreens;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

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
