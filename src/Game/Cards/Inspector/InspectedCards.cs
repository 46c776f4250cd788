using Velmora.Game.Backend;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>Fills the cards of one inspector alike: with their condition, as far as it counts in this game, and the leagues that they fit.</summary>
public sealed class InspectedCards(CardInspectorViewInfo info, PlayerManager player, LeagueService leagues)
{
    public void Show(ICardComponent card, UserFootballer footballer)
    {
        // the card's record may not know yet of an injury in the running match
        var isJustInjured = info.Injury != null && footballer.FootballerId == info.Entry.FootballerId;
        card.HideStaminaInjuryGauges();
        if (player.Experiments.StaminaEnabled && !isJustInjured) card.ShowOrHideStaminaGauge();
        if (player.Experiments.InjuryEnabled) card.ShowOrHideInjuryGauge();
        card.SetData(footballer, showCollectionIcon: player.GetFtueCompletionStatus(), showBoostedStat: info.ShowBoostedStat);
        if (leagues.GetAllValidLeagueFlagCodes(footballer) is [var first, ..] codes) card.ShowLeagueTierIcon(first, codes);
        else card.HideLeagueTierIcon();
    }
}
