using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Leagues;

/// <summary>Judges what a tier asks for, as clients do.</summary>
sealed class Demands(World world, CardRules cards, Progress progress, GameServerOptions options)
{
    /// <summary>All that the next tier asks of the player, judged by all his cards. Above the last tier there is one demand that is never met.</summary>
    public List<(string Type, bool IsMet)> ToClimb(Player player, PlayerLeague entry)
    {
        var league = world.League(entry.League);
        if (league.After(league.Tier(entry.Tier)) is not { } next)
            return [("NextTier", false)];
        return
        [
            ("UnlockedTier", player.HasUnlocked(RewardKind.LeagueTier, next.Id)),
            ("MinimumClubLevel", progress.ClubLevel(player.Supporters) >= (next.Level ?? 0)),
            ("PreviousSeasonPoints", entry.Best >= (next.Points ?? 0)),
            .. (next.Completed ?? []).Select(tier => ("CompletedTier", HasCompleted(player, tier))),
            .. (next.Asks ?? []).Select(ask => (ask.Type, IsMet(ask, player.Cards))),
        ];
    }

    public bool IsMet(Ask ask, IEnumerable<OwnedCard> among) => among.Count(card => Fits(ask, card)) >= ask.Cards;

    bool HasCompleted(Player player, int tier) => player.Leagues.Exists(entry =>
        world.League(entry.League).Tiers.TakeWhile(passed => passed.Id != entry.Tier).Any(passed => passed.Id == tier));

    bool Fits(Ask ask, OwnedCard card)
    {
        var (footballer, stats) = (world.Footballer(card.Footballer), cards.Stats(card));
        var isGood = stats.OverallRating >= ask.Overall;
        return ask.Type switch
        {
            "Nationality" => isGood && (world.Countries[footballer.Country] == ask.Value || footballer.Country == ask.Value),
            "EDITION" => isGood && footballer.Edition == ask.Value,
            "Age_Min" => isGood && Age(footballer) >= ask.Number(),
            "Age_Max" => isGood && Age(footballer) <= ask.Number(),
            "POSITION" => footballer.Lane == ask.Value,
            "CARD_LEVEL" => card.Level >= ask.Number(),
            "MIN_OVR" => stats.OverallRating >= ask.Number(),
            "MIN_ATT" => stats.Attack >= ask.Number(),
            "MIN_DEF" => stats.Defense >= ask.Number(),
            "MIN_POS" => stats.Possession >= ask.Number(),
            "MIN_PRE" => stats.Pressing >= ask.Number(),
            _ => throw new InvalidDataException($"No tier can ask for \"{ask.Type}\"."),
        };
    }

    /// <summary>From the birthday that clients are told: in the world's own year it could be a leap day off.</summary>
    int Age(Footballer footballer)
    {
        var now = options.Clock.GetUtcNow();
        return (DateOnly.FromDateTime(now.UtcDateTime).DayNumber - world.Birthday(footballer, now).DayNumber) / 365;
    }
}
