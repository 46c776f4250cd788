using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Events;

/// <summary>What the running event adds to the rewards of a match or a drill: tokens for the player's side, or the stage's.</summary>
sealed class EventPay(World world, EventCalendar calendar, VersusContest contest)
{
    /// <param name="lead">Own goals less the opponent's.</param>
    public Reward[] ForMatch(Player player, int lead, DateTimeOffset now) => Of(player, now, lead > 0 ? world.Events.Versus.Tokens.Win : 0, world.Economy.StageEvent.Currency.For(lead));

    public Reward[] ForDrill(Player player, DateTimeOffset now) => Of(player, now, world.Events.Versus.Tokens.Drill, world.Economy.StageEvent.Drill);

    Reward[] Of(Player player, DateTimeOffset now, int forSide, int forStage) =>
        contest.Running(player, now) is not null ? [new(RewardKind.EventTokens, $"{forSide}")]
        : now < calendar.LatestStage(player, now)?.End ? [new(Currency.WorldStage, $"{forStage}")]
        : [];
}
