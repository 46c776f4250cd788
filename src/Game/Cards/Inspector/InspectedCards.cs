using Velmora.Game.Backend;
using Velmora.Game.Home;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

static class InspectedCards
{
    /// <summary>Shows the card with the leagues that it fits.</summary>
    public static void ShowOwned(this ICardComponent card, UserFootballer footballer, LeagueService leagues, bool showCollectionIcon = false, bool showBoostedStat = true)
    {
        card.SetData(footballer, showCollectionIcon, showBoostedStat: showBoostedStat);
        if (leagues.GetAllValidLeagueFlagCodes(footballer) is [var first, ..] codes) card.ShowLeagueTierIcon(first, codes);
        else card.HideLeagueTierIcon();
    }
}
