using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

static class NewCards
{
    /// <summary>A card fresh from its pack is owned, but has no condition to tell of.</summary>
    public static ICardComponent CreateNewCard(this CardHolderComponent holder, CardData card, string cardType, bool showCollectionIcon)
    {
        var shown = holder.CreateCard(new UserFootballer { FootballerId = card.UserCardId, CardData = card }, cardType, showCollectionIcon);
        shown.HideStaminaInjuryGauges();
        return shown;
    }
}
