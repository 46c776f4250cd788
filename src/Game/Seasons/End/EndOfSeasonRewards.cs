using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Seasons;

/// <summary>What the summary of a season shows of its rewards.</summary>
public static class EndOfSeasonRewards
{
    /// <summary>A sum for each kind: first what the matches paid, then the track's, then the free kick's if there is room.</summary>
    public static List<SeasonRewardConfig> Slots(SeasonData season, int room)
    {
        SeasonRewardConfig[] paid =
        [
            new(-1, ELeagueRewardType.CLUB_SUPPORTERS, season.RewardedClubSupporterPoints),
            new(-1, ELeagueRewardType.EVENT_TOKENS, season.RewardedDueloTokens),
            new(-1, ELeagueRewardType.COINS, season.RewardedCoins),
        ];
        var reached = season.TierConfig.SeasonRewards.Where(reward =>
            reward.PointRequired <= season.Points && reward.RewardKind is not (ELeagueRewardType.CARD_PACK or ELeagueRewardType.LEAGUE_TIER_UNLOCK));
        SeasonRewardConfig[] kicked = season.FreeKick?.List is [{ Amount: > 0 } won, ..] && Enum.TryParse<ELeagueRewardType>(won.Category, out var kind) ? [new(-1, kind, won.Amount)] : [];
        return
        [
            .. paid.Where(reward => reward.Value > 0).Concat(reached).Concat(kicked).GroupBy(reward => reward.RewardKind)
                .Select(same => same.First() with { Value = same.Sum(reward => reward.Value) }).Take(room),
        ];
    }

    /// <summary>A card that was won: the track's with its pack, which can be missing, or else the free kick's.</summary>
    public static (SeasonRewardConfig? Pack, CardData? Card)? Card(SeasonData season) =>
        season.TierConfig.SeasonRewards.Find(reward => reward.RewardKind == ELeagueRewardType.CARD_PACK) is not { } pack ? null
        : season.Points >= pack.PointRequired ? (pack, season.RewardedCard)
        : season.FreeKick?.CardPackCards is [var card, ..] ? (null, card)
        : null;
}
