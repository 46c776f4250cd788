/*
 * Announces a new tier: it reveals the old and new rank, which the plain ladder popup doesn't
 * fill, before Present starts the entrance and waits for the button.
 */
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

public sealed class TierUnlockedPopup : LadderPopup
{
    public Task Show(string previousRank, string currentRank, string division)
    {
        (Ranks.IsVisible, PreviousRank.Text, CurrentRank.Text) = (true, previousRank, currentRank);
        return Present(
            "GlobalRankingMenu/NewRank_Title", DivisionsCrestLibrary.GetCrestSprite(division), $"{StringToLocalizationKey.LocalizeDivision(division)} {currentRank}",
            "Common/Continue", "AUE_UI_REWARD_DIVISION_TIER_UP");
    }
}
