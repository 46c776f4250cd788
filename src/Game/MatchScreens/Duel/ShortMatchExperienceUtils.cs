/*
 * Works out the chance of a duel from the two cards, their bonuses and the stats that the config
 * names for the event, and turns a stat into the key of its text. A missing config is logged and
 * counts as a chance of 0, so callers needn't catch anything for it.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Matches;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.MatchScreens;

public static class ShortMatchExperienceUtils
{
    /// <summary>The acting card's share of both stats, from 0 to 100. Single precision and this order are meant: 30 against 20 rounds up to 61.</summary>
    public static float CalculateChanceOfSuccess(CardData cardHome, int totalBonusStatHome, CardData cardAway, int totalBonusStatAway, MatchEventType type, bool isHome)
    {
        if (ShortMatchExperienceConfig.Instance is not { } configs) return Fail("Config not loaded");
        if (configs.FindConfigForMatchEventType(type) is not { } config) return Fail($"Unable to find config for match event type {type}");
        // StatHomeTeam is read for the acting card and StatAwayTeam for the other, whichever side
        // they play on. With isHome false, an away card of 40 with a bonus of 5 against a home 45
        // gives 45 / 90, a chance of 50.
        var acting = DataUtil.GetStatValue(isHome ? cardHome : cardAway, config.StatHomeTeam) + (isHome ? totalBonusStatHome : totalBonusStatAway);
        var opposing = DataUtil.GetStatValue(isHome ? cardAway : cardHome, config.StatAwayTeam) + (isHome ? totalBonusStatAway : totalBonusStatHome);
        // Without this case two empty stats would divide zero by zero and give NaN.
        return acting + opposing == 0 ? 0 : (float)acting / (acting + opposing) * 100f;

        static float Fail(string reason)
        {
            TinyLog.Error($"ShortMatchExperienceUtils::CalculateChanceOfSuccess - {reason}");
            return 0;
        }
    }

    /// <summary>The term of a stat's name, whole or as cards shorten it.</summary>
    public static string StatTerm(EFootballerStatType stat, bool isShort) => stat switch
    {
        EFootballerStatType.ATT => isShort ? "CardData/Attack_Short" : "Popups/Card_Inspector/Attack",
        EFootballerStatType.DEF => isShort ? "CardData/Defense_Short" : "Popups/Card_Inspector/Defense",
        EFootballerStatType.POS => isShort ? "CardData/Possession_Short" : "Popups/Card_Inspector/Possession",
        _ => isShort ? "CardData/Pressing_Short" : "Popups/Card_Inspector/Pressing",
    };
}
