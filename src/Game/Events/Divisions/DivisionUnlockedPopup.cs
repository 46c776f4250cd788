/*
 * Announces that a new division is reached: the division's key yields both crest and headline, and
 * Present does the rest.
 */
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

public sealed class DivisionUnlockedPopup : LadderPopup
{
    public Task Show(string division) => Present(
        "GlobalRankingMenu/NewDivision_Title", DivisionsCrestLibrary.GetCrestSprite(division), StringToLocalizationKey.LocalizeDivision(division),
        "Common/Continue", "AUE_UI_REWARD_DIVISION_TIER_INCREASE");
}
