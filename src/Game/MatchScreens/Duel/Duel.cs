using Velmora.Game.Backend;
using Velmora.Game.Matches;

namespace Velmora.Game.MatchScreens;

/// <summary>Two cards against each other, with the bonuses that have been shown so far.</summary>
public sealed class Duel(ShortMatchExperienceEntryView.EventData data, ShortMatchExperienceConfig.MatchEventTypeConfig config, DuelSide home, DuelSide away)
{
    int _shownChance;

    public ShortMatchExperienceConfig.MatchEventTypeConfig Config => config;

    /// <summary>The player's side.</summary>
    public DuelSide Home => home;

    public DuelSide Away => away;

    public DuelSide Acting => data.IsHome ? home : away;

    public int Intensity => Math.Max(data.HomeIntensity, data.AwayIntensity);

    /// <summary>Of the acting card, in whole percent.</summary>
    public int Chance => (int)MathF.Ceiling(ShortMatchExperienceUtils.CalculateChanceOfSuccess(home.Card, home.Bonus, away.Card, away.Bonus, data.Type, data.IsHome));

    /// <summary>None when a card or the event's configuration is missing: there is no chance to show then.</summary>
    public static Duel? Of(ShortMatchExperienceEntryView.EventData data, Dictionary<string, Dictionary<EFootballerStatType, ShortMatchBonusStat>> bonusPerCard)
    {
        if (data.Card1 == null || data.Card2 == null || ShortMatchExperienceConfig.Instance?.FindConfigForMatchEventType(data.Type) is not { } config) return null;
        var duel = new Duel(data, config, Side(data.Card1, isHome: true), Side(data.Card2, isHome: false));
        duel._shownChance = duel.Chance;
        return duel;

        DuelSide Side(CardData card, bool isHome)
        {
            bonusPerCard.TryAdd(card.UserCardId, []);
            return new DuelSide(card, isHome, isHome == data.IsHome ? config.StatHomeTeam : config.StatAwayTeam, bonusPerCard[card.UserCardId]);
        }
    }

    /// <summary>Which way a bonus has moved the chance.</summary>
    public EProbabilityAnimation RevealChance()
    {
        var before = _shownChance;
        _shownChance = Chance;
        return _shownChance < before ? EProbabilityAnimation.Negative : EProbabilityAnimation.Positive;
    }
}
